using Client.Diagnostics;
using Client.UI.Framework;
using Client.UI.Widgets.Texts;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Facade;

/// <summary>Sprites, icons and the grey look.</summary>
static partial class ZVUINew
{
    /// <summary>The material that draws a picture without its colours.</summary>
    internal static Material? Graphics_Grey => field != null ? field : field = BuiltIn.Load<Material>("Materials/UGUI_Grey");

    /// <summary>Has the target's ZVIcon load an icon late in this frame. An empty name clears it.</summary>
    public static void SetIcon(string? icon_name, Transform? trans, string? path)
    {
        if (CheckCompFail(ref trans, path, out ZVIcon? icon)) return;
        if (string.IsNullOrEmpty(icon_name)) icon.CleanIcon();
        else icon.SetIconName(icon_name);
    }

    /// <summary>Shows a sprite of the UI's atlases by name, or an icon if the target has a ZVIcon.</summary>
    public static void SetImg(string? img, Transform? trans, string? path)
    {
        if (GetTrans(trans, path) is not { } target) return;
        if (target.Get<ZVIcon>() is { } icon) icon.SetIconName(img);
        else if (target.Get<Image>() is not { } image) Debuger.LogError("Error: Image component inExist!! transName = " + target.Name);
        else if (ZVUITextureIndex.LoadSprite(img) is { } sprite) image.Sprite = sprite;
        else
        {
            image.Sprite = ZVUIManager.noneSprite;
            Debuger.LogError("Error: cannot load sprite: " + img);
        }
    }
}
