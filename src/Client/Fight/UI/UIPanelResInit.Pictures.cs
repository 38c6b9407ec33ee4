using System.Numerics;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace ZorvGame;

// The pictures of the map that loads. Each shows once it has loaded.
sealed partial class UIPanelResInit
{
    /// <summary>The images whose pictures are on their way.</summary>
    readonly HashSet<Image> _awaited = [];

    Image[] allBGImages = [];

    /// <summary>The panel shows, but the resource list isn't in yet, so the pictures are still to be asked for.</summary>
    bool _awaitsList;

    /// <summary>Whether a picture is still to come.</summary>
    public bool AwaitsPicture => _awaitsList || _awaited.Count > 0;

    public void SetBG(int mapId)
    {
        if (AwaitList()) return;
        var pictures = BattleTables.Map(mapId)?.LoadingBG ?? [];
        for (var i = 0; i < allBGImages.Length; i++)
        {
            if (i < pictures.Length) Load(allBGImages[i], pictures[i]);
            else Clear(allBGImages[i]);
        }
    }

    void Load(Image image, int picture)
    {
        _awaited.Add(image);
        if (!TextureMgr.Instance.LoadSprite(image, picture, () => Show(image))) Clear(image);
    }

    void Show(Image image)
    {
        image.SceneObject.Active = true;
        _awaited.Remove(image);
    }

    /// <summary>An image without a picture would still take one that is on its way for the map before.</summary>
    void Clear(Image image)
    {
        TextureMgr.Instance.UnloadSprite(image);
        _awaited.Remove(image);
    }

    /// <summary>Enlarges the pictures for a screen that is wider than they are.</summary>
    void CoverScreen()
    {
        foreach (var image in allBGImages)
            image.Transform.LocalScale = new Vector3(MathF.Max(1, ((RectTransform)Transform).Rect.Width / image.RectTransform.Rect.Width));
    }

    void HidePictures()
    {
        _awaitsList = false;
        _awaited.Clear();
        foreach (var image in allBGImages) image.SceneObject.Active = false;
    }

    /// <summary>The first battle may begin to load before the resource list is in. The steps then ask for the pictures again.</summary>
    bool AwaitList() => _awaitsList = !Client.HasStarted || ClientInit.IsLoading;

    protected override void Step()
    {
        if (_awaitsList) SetBG(curMapId);
    }
}
