using Client.Common;
using Client.UI.Widgets;
using Engine;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Pointers;

namespace Client.UI.Framework;

/// <summary>
/// Sits on every window's root and gives it a canvas of its own, whose sorting order is the window's depth in its view layer.
/// A window is shown and hidden by moving it between three render layers, so its components keep running while it is hidden.
/// </summary>
sealed class ZVUIWindow : Behaviour
{
    /// <summary>The step between automatic depths, and so the range of sorting orders that one window may use.</summary>
    public const int WINDOW_SPACING = 1000;

    /// <summary>The step between the canvases inside one window.</summary>
    public const int CANVAS_SPACING = 20;

    static readonly int uiShowLayer = Layers.Number("UI");
    static readonly int uiHideLayer = Layers.Number("UI_HIDE");
    static readonly int uiHideTempLayer = Layers.Number("UI_HIDE_TEMP");

    public Callback? onDepthChange;

    Canvas? _canvas;
    int _depth;

    public int Depth
    {
        get => _depth;
        set
        {
            _depth = value;
            Canvas.SortingOrder = value;
            onDepthChange.CallAll();
        }
    }

    public int SortingOrder => Canvas.SortingOrder;

    public string SortingLayerName => Canvas.SortingLayer;

    /// <summary>A window that was never active hasn't woken, yet it can be given a depth.</summary>
    Canvas Canvas
    {
        get
        {
            if (_canvas == null) Init();
            return _canvas!;
        }
    }

    protected override void Awake() => Init();

    public void Init()
    {
        _canvas = Get<Canvas>();
        if (_canvas is null)
        {
            _canvas = SceneObject.Add<Canvas>();
            if (Canvas.Above(Transform.Parent) is { } viewLayer) _canvas.SortingLayer = viewLayer.SortingLayer;
        }
        _canvas.OverrideSorting = true;
        SceneObject.GetOrAdd<CanvasRayCaster>();
        // The adapter would link itself only in its first step, and a window that opens after the frame steps is drawn before that.
        if (Get<ZVUILayerAdapter>() is not null) ZVUILayerAdapter.GetAdapter(Transform);
    }

    // ---- depth

    /// <summary>
    /// Puts the window right below the first open one that is deeper. With 0 or less it goes below all windows of its layer.
    /// </summary>
    public void SetStaticDepth(int depth)
    {
        if (Transform.Parent is not { } layer) return;
        depth = Math.Max(depth, 0);
        var target = depth == 0 ? 0 : -1;
        for (var i = 0; i < layer.ChildCount; i++)
        {
            if (OtherWindow(layer.Child(i)) is not { } other || (depth > 0 && !(GetViewActive(other.Transform) && other.Depth > depth)))
                continue;
            target = IndexWithoutSelf(i);
            break;
        }
        SetSiblingIndex(target);
        Depth = depth;
    }

    /// <summary>
    /// Puts the window one step above the deepest open window whose depth lies from min to max steps.
    /// If there is none, it gets min steps and becomes the last sibling.
    /// </summary>
    public void SetAutoDepth(int min, int max)
    {
        if (Transform.Parent is not { } layer) return;
        long lowest = Math.Max(min, 0) * (long)WINDOW_SPACING, highest = Math.Max(max, 0) * (long)WINDOW_SPACING;
        int found = -1, deepest = 0;
        for (var i = 0; i < layer.ChildCount; i++)
        {
            if (OtherWindow(layer.Child(i)) is not { } other || !GetViewActive(other.Transform)) continue;
            if (other.Depth >= Math.Max(lowest, deepest) && other.Depth <= highest)
            {
                found = i;
                deepest = other.Depth;
            }
        }
        SetSiblingIndex(found < 0 ? -1 : IndexWithoutSelf(found) + 1);
        Depth = found < 0 ? (int)lowest : (deepest / WINDOW_SPACING + 1) * WINDOW_SPACING;
    }

    /// <summary>A negative index counts from the end: -1 is the last place.</summary>
    public void SetSiblingIndex(int siblingIndex)
    {
        if (siblingIndex < 0) siblingIndex += Transform.Parent?.ChildCount ?? 0;
        Transform.SiblingIndex = siblingIndex;
    }

    ZVUIWindow? OtherWindow(Transform sibling) => ReferenceEquals(sibling, Transform) ? null : sibling.Get<ZVUIWindow>();

    /// <summary>The index that a sibling has once this window has left the list.</summary>
    int IndexWithoutSelf(int index) => index > Transform.SiblingIndex ? index - 1 : index;

    // ---- showing and hiding

    public static int GetUIShowLayer() => uiShowLayer;

    public static int GetUIHideLayer() => uiHideLayer;

    public static int GetUIHideTempLayer() => uiHideTempLayer;

    public static bool IsViewLayer(int layer) => layer == uiShowLayer || layer == uiHideLayer || layer == uiHideTempLayer;

    /// <summary>Whether a window counts as open: it is shown, or hidden only for a while.</summary>
    public static bool GetViewActive(Transform? trans) =>
        trans != null && trans.SceneObject.Active && (trans.SceneObject.Layer == uiShowLayer || trans.SceneObject.Layer == uiHideTempLayer);

    /// <summary>Shows or hides a window with its effects and models. A window without a layer adapter is left alone.</summary>
    public static void SetAdaptLayerShow(Transform? trans, bool isShow)
    {
        if (trans == null) Log.Error("ui", "[ZVUINew] SetAdaptLayerShow trans null");
        else trans.Get<ZVUILayerAdapter>()?.SetAdaptLayer(isShow ? uiShowLayer : uiHideLayer, isShow, adaptUILayer: false);
    }

    /// <summary>Hides a shown window for a while, or brings back one that was hidden this way.</summary>
    public static void SetAdaptLayerTempShow(Transform? trans, bool isShow)
    {
        var (from, to) = isShow ? (uiHideTempLayer, uiShowLayer) : (uiShowLayer, uiHideTempLayer);
        if (trans == null) Log.Error("ui", "[ZVUINew] SetAdaptLayerTempShow trans null");
        else if (trans.SceneObject.Layer == from) trans.Get<ZVUILayerAdapter>()?.SetAdaptLayer(to, isShow, adaptUILayer: true);
    }
}
