using Engine.Objects;
using Engine.Scenes;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace Engine.UI;

/// <summary>
/// Finds out which canvas shows what, in which order, and what graphics get from the masks and groups above them.
/// One walk through all canvases, only after something in their trees changed.
/// </summary>
static class CanvasTree
{
    readonly record struct Inherited(Canvas? Canvas, RectMask? Mask, float Alpha, bool TakesRays);

    static readonly List<Canvas> s_canvases = [];
    static readonly List<RectMask> s_masks = [];
    static bool s_changed;
    static int s_treeVersion;

    public static List<Canvas> Canvases => s_canvases;

    /// <summary>Each behind the one that it lies in.</summary>
    public static List<RectMask> Masks => s_masks;

    public static void Add(Canvas canvas)
    {
        s_canvases.Add(canvas);
        s_changed = true;
    }

    public static void Remove(Canvas canvas)
    {
        canvas.Clear();
        s_canvases.Remove(canvas);
        s_changed = true;
    }

    public static void Changed() => s_changed = true;

    /// <summary>False if nothing had changed.</summary>
    public static bool Refresh()
    {
        if (!s_changed && s_treeVersion == TreeOrder.Version) return false;
        (s_changed, s_treeVersion) = (false, TreeOrder.Version);
        s_masks.Clear();
        foreach (var canvas in s_canvases) canvas.Clear();
        foreach (var canvas in s_canvases)
            if (Canvas.Above(canvas.Transform.Parent) is null) Visit(canvas.Transform, new Inherited(null, null, 1, true));
        return true;
    }

    static void Visit(Transform at, Inherited above)
    {
        if (!at.SceneObject.ActiveInHierarchy) return;
        if (at is RectTransform rect)
        {
            if (rect.Canvas is { } canvas)
            {
                if (!canvas.IsOn) return;
                canvas.Parent = above.Canvas;
                above.Canvas?.Add(canvas);
                above = above with { Canvas = canvas };
            }
            if (rect.Group is { } group) above = above with { Alpha = above.Alpha * group.Alpha, TakesRays = above.TakesRays && group.BlocksRaycasts };
            if (rect.Graphic is { } graphic)
            {
                (graphic.Mask, graphic.GroupAlpha) = (above.Mask, above.Alpha);
                above.Canvas!.Add(graphic);
                if (graphic.RaycastTarget && above.TakesRays) above.Canvas.AddTarget(graphic);
            }
            if (rect.Mask is { } mask)
            {
                mask.Outer = above.Mask;
                s_masks.Add(mask);
                above = above with { Mask = mask };
            }
        }
        foreach (var child in at.ChildList) Visit(child, above);
    }
}
