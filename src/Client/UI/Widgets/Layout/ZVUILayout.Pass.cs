using System.Numerics;
using Client.UI.Framework;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.UI.Widgets.Layout;

/// <summary>One pass over the direct children. It runs for every list entry that scrolls into view, and allocates nothing.</summary>
sealed partial class ZVUILayout
{
    /// <summary>An active child that isn't ignored. Without a layout it is only measured.</summary>
    readonly record struct Child(RectTransform Rect, ZVUILayout? Layout);

    /// <summary>Places the children once, and sizes this object if it is automatic. The tree is this object's node, or null.</summary>
    public void LayoutView(ZVUILayoutTree? tree)
    {
        if (!Enabled || rectTransform is not { } rect) return;
        using var collected = tree is null ? Collect(rect) : Collect(tree);
        var children = collected.Items;
        using var inRows = PooledList<ZVUILayout>.Rent();
        var flowing = inRows.Items;
        ZVUILayout? fillLayout = null;
        var hasFrame = false;
        foreach (var (_, child) in children)
        {
            if (child?.align == Align.Auto)
            {
                flowing.Add(child);
                if (child.fillWidth || child.fillHeight) fillLayout = child;
            }
            else if (child?.align == Align.Extend)
            {
                hasFrame = true;
                child.SizeFrame(rect);
            }
        }
        if (fillLayout is not null) ZVUIUtils.SetSize(fillLayout.rectTransform, GetFillLayoutSize(flowing, fillLayout));
        var content = PlaceRows(flowing);
        PinChildren(children, content);
        if (hasFrame)
        {
            foreach (var (_, child) in children)
                if (child?.align == Align.Extend) child.PlaceFrame();
        }
        else if (align != Align.Extend) FitToContent(children, content);
    }

    /// <summary>The size that the other flowing children leave for the filling one.</summary>
    internal Vector2 GetFillLayoutSize(List<ZVUILayout> autoChildren, ZVUILayout fillChild)
    {
        var own = ZVUIUtils.GetSize(fillChild.rectTransform);
        var flow = NewFlow();
        foreach (var child in autoChildren)
            flow.Add(ReferenceEquals(child, fillChild)
                ? PerAxis(child.fillWidth, child.fillHeight, Vector2.Zero, own)
                : child.rectTransform!.Rect.Size, child.margin);
        return PerAxis(fillChild.fillWidth, fillChild.fillHeight, rectTransform!.Rect.Size - flow.ContentSize - fillChild.fillPadding, own);
    }

    /// <summary>The extent of the children as they are placed, if this object had the given size.</summary>
    public Vector2 UpdateSizeWithAlignLayout(RectTransform rect, float contentWidth, float contentHeight)
    {
        using var children = Collect(rect);
        return Measure(children.Items, new Vector2(contentWidth, contentHeight));
    }

    internal static Vector2 UpdateSizeWithAlignLayout(ZVUILayoutTree tree, float contentWidth, float contentHeight)
    {
        using var children = Collect(tree);
        return Measure(children.Items, new Vector2(contentWidth, contentHeight));
    }

    PooledList<Child> Collect(RectTransform parent)
    {
        var children = PooledList<Child>.Rent();
        for (var i = 0; i < parent.ChildCount; i++)
        {
            if (parent.Child(i) is not RectTransform { SceneObject.Active: true } rect) continue;
            var layout = rect.Get<ZVUILayout>();
            if (layout is null ? simplifyLayout : !layout.ignoreSelf) children.Items.Add(new Child(rect, layout));
        }
        return children;
    }

    static PooledList<Child> Collect(ZVUILayoutTree tree)
    {
        var children = PooledList<Child>.Rent();
        foreach (var node in tree.children)
        {
            if (node.obj == null || !node.obj.Active) continue;
            var layout = node.layout.OrNull();          // a destroyed layout counts as none
            if (layout is not { ignoreSelf: true }) children.Items.Add(new Child((RectTransform)node.obj.Transform, layout));
        }
        return children;
    }

    RowFlow NewFlow() => new(autoWidth ? float.PositiveInfinity : rectTransform!.Rect.Width, padding, childSpacing);

    /// <summary>Returns the content size: that of the rows on an automatic axis, else this object's own.</summary>
    Vector2 PlaceRows(List<ZVUILayout> flowing)
    {
        var flow = NewFlow();
        foreach (var child in flowing)
        {
            var corner = flow.Add(child.rectTransform!.Rect.Size, child.margin);
            SetAlign(child.rectTransform, Align.Auto, corner.X, corner.Y, null);
        }
        return PerAxis(autoWidth, autoHeight, Vector2.Max(flow.ContentSize, Vector2.Zero), rectTransform!.Rect.Size);
    }

    void PinChildren(List<Child> children, Vector2 content)
    {
        foreach (var (rect, child) in children)
        {
            if (child is null || child.align is Align.None or Align.Auto or Align.Extend) continue;
            var offset = child.GetRealMargin(content.X, content.Y);
            SetAlign(rect, child.align, offset.X, offset.Y, padding);
        }
    }

    // ---- an Extend child and its source

    RectTransform? FrameSource => extendSrc != null && extendSrc != rectTransform ? extendSrc : null;

    void SizeFrame(RectTransform parent)
    {
        if (extendDst != null) extendDst.Get<ZVUILayout>()?.padding = padding;
        if (FrameSource is not { } source) return;
        var size = source.Rect.Size + padding.Size;
        ZVUIUtils.SetSize(rectTransform, size);
        ZVUIUtils.SetSize(parent, size);
    }

    void PlaceFrame()
    {
        if (FrameSource is not { } source || rectTransform is not { } frame) return;
        frame.Pivot = Placing.FramePivot(padding, frame.Rect.Size);
        Move(frame, source.AnchorMin, source.AnchorMax, source.AnchoredPosition + source.Rect.Center);
    }

    // ---- automatic size

    void FitToContent(List<Child> children, Vector2 content)
    {
        bool width = autoWidth && !fillWidth, height = autoHeight && !fillHeight;
        if (!width && !height) return;
        // The content size has the padding but only the flowing children; the extent has all children but no padding.
        var size = children.Count == 0 ? Vector2.Zero : Vector2.Max(content, Measure(children, content));
        ZVUIUtils.SetSize(rectTransform, PerAxis(width, height, size, rectTransform!.Rect.Size));
    }

    static Vector2 Measure(List<Child> children, Vector2 content)
    {
        Vector2 min = new(int.MaxValue), max = new(int.MinValue);
        foreach (var (rect, layout) in children)
        {
            var corner = content * rect.AnchorMin + rect.AnchoredPosition - rect.Pivot * rect.Rect.Size;
            var offset = layout?.GetRealMargin(content.X, content.Y) ?? default;
            min = Vector2.Min(min, corner - new Vector2(offset.X, 0));
            max = Vector2.Max(max, corner + rect.Rect.Size + new Vector2(0, offset.Y));
        }
        return Vector2.Max(max - min, Vector2.Zero);
    }

    static Vector2 PerAxis(bool x, bool y, Vector2 ifSet, Vector2 otherwise) => new(x ? ifSet.X : otherwise.X, y ? ifSet.Y : otherwise.Y);
}
