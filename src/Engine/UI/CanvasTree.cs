using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace Engine.UI;

/// <summary>
/// Puts graphics and nested canvases into the canvas above them, and passes down what they inherit from masks and groups.
/// Components mark their object as dirty when they change; Refresh walks only the subtrees of those objects.
/// </summary>
static class CanvasTree
{
    /// <summary>
    /// What an object gets from those above it. Masks and groups count from the root canvas down. Below a disabled canvas
    /// everything is hidden, nested canvases included.
    /// </summary>
    readonly record struct Inherited(Canvas? Canvas, bool IsHidden, RectMask? Mask, float Alpha, bool TakesRays)
    {
        public static Inherited AtRoot => new(null, false, null, 1, true);

        /// <summary>The state for the object's own graphic: its canvas and group count, its mask doesn't.</summary>
        public Inherited Enter(RectTransform rect)
        {
            var state = this;
            if (rect.Canvas is { } canvas)
                state = state with { IsHidden = IsHidden || !canvas.IsOn, Canvas = IsHidden || !canvas.IsOn ? null : canvas };
            if (state.Canvas is not null && rect.Group is { } group)
                state = state with { Alpha = Alpha * group.Alpha, TakesRays = TakesRays && group.BlocksRaycasts };
            return state;
        }

        /// <summary>The state for the object's children, after Enter.</summary>
        public Inherited Below(RectTransform rect) => Canvas is not null && rect.Mask is { } mask ? this with { Mask = mask } : this;
    }

    static readonly List<RectTransform> s_dirty = [];

    /// <summary>The enabled canvases, in no particular order.</summary>
    public static List<Canvas> Canvases { get; } = [];

    /// <summary>The enabled masks, in no particular order.</summary>
    public static List<RectMask> Masks { get; } = [];

    public static void SetDirty(RectTransform rect)
    {
        if (rect.IsSubtreeDirty) return;
        rect.IsSubtreeDirty = true;
        s_dirty.Add(rect);
    }

    /// <summary>Runs no callbacks, so the tree can't change meanwhile.</summary>
    public static void Refresh()
    {
        foreach (var rect in s_dirty)
        {
            if (rect.IsSubtreeDirty && !rect.IsDestroyed) Visit(rect, InheritedFrom(rect.Parent));
            rect.IsSubtreeDirty = false;
        }
        s_dirty.Clear();
    }

    static Inherited InheritedFrom(Transform? parent) => parent switch
    {
        null => Inherited.AtRoot,
        RectTransform rect => InheritedFrom(rect.Parent).Enter(rect).Below(rect),
        _ => InheritedFrom(parent.Parent),
    };

    static void Visit(Transform at, Inherited state)
    {
        if (!at.SceneObject.ActiveInHierarchy) return;
        if (at is RectTransform rect)
        {
            rect.IsSubtreeDirty = false;
            if (rect.Canvas is { IsOn: true } canvas)
            {
                canvas.Parent = state.Canvas;
                Place(canvas, state.Canvas);
            }
            state = state.Enter(rect);
            if (rect.Graphic is { } graphic)
            {
                Place(graphic, state.Canvas);
                graphic.Inherit(state.Mask, state.Alpha, state.TakesRays);
            }
            rect.Mask?.Outer = state.Mask;
            state = state.Below(rect);
        }
        foreach (var child in at.ChildList) Visit(child, state);
    }

    static void Place(ICanvasItem item, Canvas? canvas)
    {
        if (canvas is null) CanvasItems.Remove(item);
        else canvas.Items.Add(item);
    }
}
