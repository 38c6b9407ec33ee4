using System.Numerics;
using Client.Diagnostics.Statistics;
using Client.Presentation.Sounds;
using Client.UI.Framework;
using Engine.Sounds;
using Engine.UI;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>
/// The loading screen of a battle, on the object "panel_init": up to two pictures from the map's row, a bar and a text.
/// </summary>
sealed class UIPanelResInit : UIBase
{
    /// <summary>The images whose pictures are on their way. Each shows once its picture has loaded.</summary>
    readonly HashSet<Image> _awaited = [];

    Image[] allBGImages = [];

    /// <summary>
    /// The first battle may begin to load before the resource list is in. The pictures are then asked for once it is.
    /// </summary>
    bool _awaitsList;

    Text m_text = null!;
    Slider m_slider = null!;
    int curMapId;
    bool enableBGM;

    /// <summary>Whether a picture is still to come.</summary>
    public bool AwaitsPicture => _awaitsList || _awaited.Count > 0;

    public override void Init()
    {
        base.Init();
        Child("panel").SceneObject.Active = true;
        m_text = Child(Dynamic + "bottom/text_pct").Get<Text>()!;
        m_slider = Child(Dynamic + "bottom/slider").Get<Slider>()!;
        allBGImages = [Child("panel/static/BG1").Get<Image>()!, Child("panel/static/BG2").Get<Image>()!];
        Listen(FG_GameEvent.ExitFightGame, OnExitFightGame);
    }

    public override void ShowPanel(bool toShow)
    {
        base.ShowPanel(toShow);
        ProfileMgr.GetInstance().isPause = toShow;
    }

    public override void OnReload()
    {
        base.OnReload();
        OnExitFightGame(null);          // a reload leaves the battle without that event
    }

    public override void InitData()
    {
        Get<Canvas>()?.Camera = ZVUIManager.uiCamera;          // at each showing, because a reload may replace the camera
        CoverScreen();
        HidePictures();
        SetBG(curMapId);
        SetBGMEnable(enableBGM);
    }

    public override void UnInitData() => HidePictures();

    public void SetMapId(int mapId) => curMapId = mapId;

    public void SetBGMEnable(bool enable)
    {
        enableBGM = enable;
        m_panel?.Get<SoundSource>()?.Enabled = enable && SoundManager.s_music_switch;
    }

    /// <summary>Does nothing: MaskMgr has the black mask.</summary>
    public void SetBlackMaskActive(bool active) { }

    public void SetText(string text) => m_text.Content = text;

    /// <summary>From 0 to 1.</summary>
    public void SetProgress(float value)
    {
        m_slider.SceneObject.Active = true;
        m_slider.Value = value;
    }

    // ---- the pictures

    protected override void Step()
    {
        if (_awaitsList) SetBG(curMapId);
    }

    public void SetBG(int mapId)
    {
        _awaitsList = !Client.HasStarted || ClientInit.IsLoading;
        if (_awaitsList) return;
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

    void OnExitFightGame(object? _)
    {
        foreach (var image in allBGImages) TextureMgr.Instance?.UnloadSprite(image);
    }
}
