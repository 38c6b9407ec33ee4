using Client.Diagnostics;
using Client.Resources.Pools;
using Client.UI.Framework;
using Client.UI.Widgets.Texts;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Facade;

// Sprites, icons, and the size and fill of images.
static partial class ZVUINew
{
    /// <summary>Has the target's ZVIcon load an icon late in this frame. An empty name clears it.</summary>
    public static void SetIcon(string? icon_name, Transform? trans, string? path = null)
    {
        if (CheckCompFail(ref trans, path, out ZVIcon? icon)) return;
        if (string.IsNullOrEmpty(icon_name)) icon.CleanIcon();
        else icon.SetIconName(icon_name);
    }

    /// <summary>Shows a sprite of the UI's atlases by name, or an icon if the target has a ZVIcon.</summary>
    public static void SetImg(string? img, Transform? trans, string? path = null)
    {
        if (GetTarget(trans, path) is not { } target) return;
        if (target.Get<ZVIcon>() is { } icon) icon.SetIconName(img);
        else if (target.Get<Image>() is not { } image) Debuger.LogError("Error: Image component inExist!! transName = " + target.Name);
        else if (ZVUITextureIndex.LoadSprite(img) is { } sprite) image.Sprite = sprite;
        else
        {
            image.Sprite = ZVUIManager.noneSprite;
            Debuger.LogError("Error: cannot load sprite: " + img);
        }
    }

    /// <summary>The same as SetIcon: is_static has no effect.</summary>
    public static void SetStaticIcon(string? icon_name, bool is_static, Transform? trans, string? path = null) =>
        SetIcon(icon_name, trans, path);

    /// <summary>Loads a sprite of any bundle into the target's image.</summary>
    public static void SetUGUIImage(string atlas_bundle_path, string image_name, Transform? trans, string? path = null)
    {
        if (Find<Image>(trans, path) is not { } image) return;
        ResMgr.LoadObject(atlas_bundle_path, ResMgr.Pictures.Start(image.SceneObject, loaded =>
        {
            if (loaded is Sprite sprite) image.Sprite = sprite;
        }), image_name);
    }

    /// <summary>Resizes around the pivot, also where the anchors stretch. Fractions are cut.</summary>
    public static void SetImgSize(float width, float height, Transform? trans, string? path = null) =>
        ZVUIUtils.SetSize(GetRectTrans(trans, path), Whole(width, height));

    public static void SetTextureTypeFilled(Transform? trans, string? path = null) => Find<Image>(trans, path)?.Kind = ImageKind.Filled;

    public static void SetTextureFillDirRadial360(Transform? trans, string? path = null) =>
        Find<Image>(trans, path)?.FillMethod = FillMethod.Radial360;

    public static void SetTextureFillDirVertical(Transform? trans, string? path = null) =>
        Find<Image>(trans, path)?.FillMethod = FillMethod.Vertical;

    public static void SetTextureFillAmount(float amount, Transform? trans, string? path = null) =>
        Find<Image>(trans, path)?.FillAmount = amount;

    public static void SetTextureInvertFill(bool invert, Transform? trans, string? path = null) =>
        Find<Image>(trans, path)?.FillClockwise = invert;
}
