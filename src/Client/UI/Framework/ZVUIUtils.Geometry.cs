using System.Numerics;
using Client.Common;
using Client.Script;
using Engine.Devices;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.UI.Framework;

/// <summary>
/// The toolbox of the canvas UI; this file has sizes and places. Given a null or destroyed object, an operation does
/// nothing or returns a neutral value. Main thread only.
/// </summary>
static partial class ZVUIUtils
{
    /// <summary>Between these aspects the design size is used as it is. A narrower screen adds height, a wider one adds width.</summary>
    const double NarrowAspect = 1.7, WideAspect = 1.8;

    internal static bool IsNarrow => Aspect < NarrowAspect;

    static float Aspect => (float)Screen.Width / Screen.Height;

    /// <summary>Resizes a rectangle around its pivot, whatever its anchors are.</summary>
    public static void SetSize(RectTransform? rect, Vector2 newSize)
    {
        if (rect == null || rect.Rect.Size == newSize) return;
        var betweenAnchors = rect.Parent is RectTransform parent ? parent.Rect.Size * (rect.AnchorMax - rect.AnchorMin) : default;
        rect.SizeDelta = newSize - betweenAnchors;
    }

    public static Vector2 GetSize(RectTransform? rect) => rect == null ? default : rect.Rect.Size;

    public static void SetPivot(RectTransform? rect, Vector2 pivot)
    {
        if (rect != null) rect.Pivot = pivot;
    }

    public static Vector2 GetPivot(RectTransform? rect) => rect == null ? default : rect.Pivot;

    /// <summary>Sets the anchored position.</summary>
    public static void SetLocalPos(RectTransform? rect, Vector2 pos)
    {
        if (rect != null) rect.AnchoredPosition = pos;
    }

    public static Vector2 GetLocalPos(RectTransform? rect) => rect == null ? default : rect.AnchoredPosition;

    /// <summary>The size of the part of the canvas that no notch covers, in design units.</summary>
    public static Vector2 GetVisibleRect() => FitToScreen(ZVUISettings.DesignSize);

    /// <summary>Widens a size as much as a wide screen widens the canvas.</summary>
    public static Vector2 GetFitSize(Vector2 origin_size) =>
        Aspect > WideAspect ? origin_size with { X = GetVisibleRect().X * (origin_size.X / ZVUISettings.DesignSize.X) } : origin_size;

    /// <summary>Stretches a size to the screen's aspect, less the notch.</summary>
    internal static Vector2 FitToScreen(Vector2 size)
    {
        if (IsNarrow) size.Y = size.X / Aspect;
        else if (Aspect > WideAspect) size.X = Aspect * size.Y;
        return WithoutNotch(size);
    }

    /// <summary>Takes the notch off both sides of a size that spans the screen.</summary>
    internal static Vector2 WithoutNotch(Vector2 size)
    {
        if (ZVUtil.IsiPhoneX()) size.X -= 2 * ZVUtil.IPhoneXAdaptHeight();
        else if (Util.GetPlatform() == "android") size.X -= size.X / Screen.Width * ZVUtil.GetAndroidAdaptHeight() * 2;
        return size;
    }

    /// <summary>
    /// Anchors a rectangle to its parent's edges or middle, and with setPivot moves its pivot there. On screen it stays where it is.
    /// </summary>
    public static void SetAlign(RectTransform? rect, HorizontalAlignMode horizontal, VerticalAlignMode vertical, bool setPivot)
    {
        if (rect == null) return;
        var (left, right) = horizontal switch
        {
            HorizontalAlignMode.Left => (0f, 0f),
            HorizontalAlignMode.Center => (0.5f, 0.5f),
            HorizontalAlignMode.Right => (1f, 1f),
            _ => (0f, 1f),
        };
        var (bottom, top) = vertical switch
        {
            VerticalAlignMode.Bottom => (0f, 0f),
            VerticalAlignMode.Center => (0.5f, 0.5f),
            VerticalAlignMode.Top => (1f, 1f),
            _ => (0f, 1f),
        };
        var size = rect.Rect.Size;
        var pivot = setPivot ? new Vector2(left + right, bottom + top) / 2 : rect.Pivot;
        var toNewPivot = new Vector3(size * (pivot - rect.Pivot), 0) * rect.LocalScale;
        var position = rect.LocalPosition + Vector3.Transform(toNewPivot, rect.LocalRotation);
        rect.AnchorMin = new Vector2(left, bottom);
        rect.AnchorMax = new Vector2(right, top);
        rect.Pivot = pivot;
        SetSize(rect, size);
        rect.LocalPosition = position;
        if (rect.Position.Z != 0) rect.Position = rect.Position with { Z = 0 };
    }

    /// <summary>Gives dst the anchors, pivot, size, place, scale and world rotation of src.</summary>
    public static void SetSameTransform(RectTransform? src, RectTransform? dst)
    {
        if (src == null || dst == null) return;
        dst.Pivot = src.Pivot;
        dst.AnchorMin = src.AnchorMin;
        dst.AnchorMax = src.AnchorMax;
        dst.SizeDelta = src.SizeDelta;
        dst.AnchoredPosition = src.AnchoredPosition;
        dst.LocalScale = src.LocalScale;
        dst.Rotation = src.Rotation;
    }

    /// <summary>Halves go to the even neighbour.</summary>
    public static Vector3 Round(Vector3 value) => new(Round(value.X), Round(value.Y), Round(value.Z));

    public static Vector2 Round(Vector2 value) => new(Round(value.X), Round(value.Y));

    static float Round(float value) => (int)MathF.Round(value);

    /// <summary>Sets the render layer of the object and of its active descendants.</summary>
    public static void SetLayer(SceneObject? go, int layer)
    {
        if (go == null) return;
        go.Layer = layer;
        for (var i = 0; i < go.Transform.ChildCount; i++)
            if (go.Transform.Child(i).SceneObject is { Active: true } child) SetLayer(child, layer);
    }

    public static void SetLayer(SceneObject? go, string layerName) => SetLayer(go, Layers.Number(layerName));
}
