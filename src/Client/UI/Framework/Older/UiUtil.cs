using Client.Common;
using Client.UI.Kit;
using Client.UI.Kit.Bars;
using Engine;
using Engine.Drawing;
using Engine.Objects;

namespace Client.UI.Framework.Older;

/// <summary>Helpers for windows made with the older widget kit. Given a missing object or widget, they do nothing.</summary>
static class UiUtil
{
    /// <summary>Reads a colour such as "#c7c8c8ff". Any other text gives transparent black.</summary>
    public static Color IntToColor(string? text) => Color.TryParse(text, out var color) ? color : Color.Clear;

    /// <summary>The opening rich-text tag for this colour, without its alpha.</summary>
    public static string ColorToString(Color color) =>
        $"<color=#{(int)(color.R * 255):X2}{(int)(color.G * 255):X2}{(int)(color.B * 255):X2}>";

    public static string GetLabel(Transform? trans) => ZVUIUtils.First<KitLabel>(trans)?.Content ?? "";

    public static void SetLabel(Transform? trans, string? text) => ZVUIUtils.First<KitLabel>(trans)?.Content = text ?? "";

    public static float GetSlider(Transform? root) => ZVUIUtils.FirstSlider<KitSlider>(root)?.Value ?? 0;

    public static void SetSlider(Transform? root, float value) => ZVUIUtils.FirstSlider<KitSlider>(root)?.Value = value;

    /// <summary>Gives the sprite or texture widget on this object its texture's aspect, with the longer side at maxSize.</summary>
    public static void AdjustToMaxSize(Transform? trans, float maxSize)
    {
        var widget = trans == null ? null : (IKitWidget?)trans.Get<KitSprite>() ?? trans.Get<KitTexture>();
        if (widget?.MainTexture is not { } texture) return;

        // Dividing last keeps a rounding error from making the longer side one too short.
        double longer = Math.Max(texture.Width, texture.Height);
        widget.Width = (int)((double)texture.Width * maxSize / longer);
        widget.Height = (int)((double)texture.Height * maxSize / longer);
    }

    /// <summary>Gives the widget on this object the size of its texture.</summary>
    public static void MakePixelPerfect(Transform? trans) => SizeByTexture(trans.OrNull()?.Get<IKitWidget>(), 1);

    /// <summary>Gives the first texture widget in the tree the size of its texture, times the factor.</summary>
    public static void SetObjAdaptTexture(Transform? trans, float factor) => SizeByTexture(ZVUIUtils.First<KitTexture>(trans), factor);

    static void SizeByTexture(IKitWidget? widget, float factor)
    {
        if (widget?.MainTexture is not { } texture) return;
        widget.Width = (int)(texture.Width * factor);
        widget.Height = (int)(texture.Height * factor);
    }

    /// <summary>Moves a camera's tree to a layer, and has the camera draw and touch only that layer.</summary>
    public static void SetUICameraLayer(SceneObject? go, int layer)
    {
        if (go == null) return;
        layer &= 31;
        Util.SetLayer(go, layer);
        go.Get<Camera>()?.CullingMask = 1 << layer;
        go.Get<InputCamera>()?.EventReceiverMask = 1 << layer;
    }

    /// <summary>Puts an object at its new parent's origin, unscaled and unrotated.</summary>
    public static void SetParent(Transform? trans, Transform? parent)
    {
        if (trans == null || parent == null) return;
        trans.SetParent(parent, keepWorld: false);
        trans.ResetLocal();
    }
}
