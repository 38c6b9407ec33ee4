using System.Numerics;
using Client.UI.Framework;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.UI.Widgets.Layout;

/// <summary>
/// Places the children of its object, and says how the object itself stands in its parent's layout. Layouts run only
/// when asked, from the leaves up, so every child has its final size before its parent places it.
/// The walks ask each object's own active flag, so a window can be laid out while it is inactive.
/// </summary>
sealed partial class ZVUILayout : Behaviour
{
    public enum Align
    {
        /// <summary>The parent's layout leaves it where it is.</summary>
        None = 0,

        /// <summary>It flows in rows from the parent's top-left corner.</summary>
        Auto = 1,

        /// <summary>It frames extendSrc with its padding, and the parent takes its size.</summary>
        Extend = 2,

        CenterCenter = 3,
        CenterLeft = 4,
        CenterRight = 5,
        TopCenter = 6,
        BottomCenter = 7,
        TopLeft = 8,
        TopRight = 9,
        BottomLeft = 10,
        BottomRight = 11,
    }

    static readonly Border defaultBorder = new();

    RectTransform? m_rectTransform;

    // ---- how it places its children

    /// <summary>The inner border. For an Extend child, the border that it adds around its source.</summary>
    [Setting] public Border padding { get; set => field = value ?? new Border(); } = new();

    /// <summary>The gap between neighbours in a row, and between rows.</summary>
    [Setting] public Vector2 childSpacing { get; set; }

    /// <summary>Whether it takes the size of its content. With an automatic width, rows never wrap.</summary>
    [Setting] public bool autoWidth { get; set; }
    [Setting] public bool autoHeight { get; set; }

    /// <summary>Whether children without a layout count as content. In a window's cached tree they always do.</summary>
    [Setting] public bool simplifyLayout { get; set; }

    /// <summary>Tree walks neither lay it out nor go below it, but its parent still places it.</summary>
    [Setting] public bool ignoreChild { get; set; }

    // ---- how its parent places it

    [Setting] public Align align { get; set; }

    /// <summary>The offset from its anchor or from its place in the flow.</summary>
    [Setting] public Vector2 margin { get; set; }

    /// <summary>Which axes of the margin are percentages of the parent's content size. The flow ignores this.</summary>
    public Vector2Bool marginByPercent
    {
        get => new(marginXByPercent, marginYByPercent);
        set => (marginXByPercent, marginYByPercent) = value;
    }

    [Setting] bool marginXByPercent, marginYByPercent;

    /// <summary>What an Extend child frames.</summary>
    [Setting] public RectTransform? extendSrc { get; set; }

    /// <summary>The layout on this object shares an Extend child's padding.</summary>
    [Setting] public RectTransform? extendDst { get; set; }

    /// <summary>
    /// Whether an Auto child takes the space that the others leave, less fillPadding. Only a parent's last such child does.
    /// </summary>
    [Setting] public bool fillWidth { get; set; }
    [Setting] public bool fillHeight { get; set; }
    [Setting] public Vector2 fillPadding { get; set; }

    /// <summary>Its parent neither places nor measures it, and tree walks skip it.</summary>
    [Setting] public bool ignoreSelf { get; set; }

    public RectTransform? rectTransform => m_rectTransform ??= Transform as RectTransform;

    bool StopsWalks => ignoreSelf || ignoreChild;

    public Vector2 GetRealMargin(float containerWidth, float containerHeight) => new(
        marginXByPercent ? containerWidth * margin.X / 100 : margin.X,
        marginYByPercent ? containerHeight * margin.Y / 100 : margin.Y);

    /// <summary>Pins a rectangle in its parent. Its size and pivot stay.</summary>
    public static void SetAlign(RectTransform? rect, Align align, float marginX, float marginY, Border? border)
    {
        if (rect == null || align is Align.None or Align.Extend) return;
        var (anchor, position) = Placing.Pin(align, new Vector2(marginX, marginY), border ?? defaultBorder, rect.Rect.Size, rect.Pivot);
        Move(rect, anchor, anchor, position);
    }

    /// <summary>Resizes a rectangle around its pivot.</summary>
    public static void SetRectSize(RectTransform? rect, float width, float height) => ZVUIUtils.SetSize(rect, new Vector2(width, height));

    /// <summary>Keeps the size, and writes only what changes.</summary>
    static void Move(RectTransform rect, Vector2 anchorMin, Vector2 anchorMax, Vector2 position)
    {
        if (rect.AnchorMin != anchorMin || rect.AnchorMax != anchorMax)
        {
            var size = rect.Rect.Size;
            rect.AnchorMin = anchorMin;
            rect.AnchorMax = anchorMax;
            ZVUIUtils.SetSize(rect, size);
        }
        if (rect.AnchoredPosition != position) rect.AnchoredPosition = position;
    }

    // ---- walks

    /// <summary>Lays out this subtree, and then the ancestors up to the first one whose size doesn't depend on its content.</summary>
    public void UpdateView()
    {
        UpdateView(rectTransform);
        for (var above = Transform.Parent?.Get<ZVUILayout>(); above is not null; above = above.Transform.Parent?.Get<ZVUILayout>())
        {
            above.LayoutView(null);
            if (!above.autoWidth && !above.autoHeight) break;
        }
    }

    /// <summary>Lays out a subtree as it is now.</summary>
    public static void UpdateView(RectTransform? rect)
    {
        if (rect == null || !rect.SceneObject.Active) return;
        var layout = rect.Get<ZVUILayout>();
        if (layout is { StopsWalks: true }) return;
        for (var i = rect.ChildCount - 1; i >= 0; i--) UpdateView(rect.Child(i) as RectTransform);
        layout?.LayoutView(null);
    }

    /// <summary>Lays out a subtree as GetLayoutTree found it.</summary>
    internal static void UpdateView(ZVUILayoutTree? tree)
    {
        if (tree is null) return;
        for (var i = tree.children.Count - 1; i >= 0; i--)
        {
            var child = tree.children[i];
            if (child.obj != null && child.obj.Active && (child.layout == null || !child.layout.StopsWalks)) UpdateView(child);
        }
        if (tree.layout != null) tree.layout.LayoutView(tree);
    }

    /// <summary>Appends the subtree of a rectangle to root, inactive objects included.</summary>
    internal static void GetLayoutTree(RectTransform? rect, ZVUILayoutTree root)
    {
        if (rect == null) return;
        var node = new ZVUILayoutTree { obj = rect.SceneObject, layout = rect.Get<ZVUILayout>() };
        root.children.Add(node);
        if (node.layout is { ignoreChild: true }) return;
        for (var i = 0; i < rect.ChildCount; i++) GetLayoutTree(rect.Child(i) as RectTransform, node);
    }
}
