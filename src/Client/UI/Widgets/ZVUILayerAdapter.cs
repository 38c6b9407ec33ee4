using Client.Common;
using Client.UI.Facade;
using Client.UI.Framework;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI;

namespace Client.UI.Widgets;

/// <summary>
/// Sits on a window's root and keeps the nested canvases, effects and models of the window in their order. They follow
/// when its depth changes, and vanish and return with it. A canvas stands at the bottom of a step of CANVAS_SPACING
/// sorting orders, and the renderers below it use the rest of that step.
/// </summary>
sealed partial class ZVUILayerAdapter : Behaviour
{
    readonly HashSet<Transform> modelTransSet = [];
    readonly HashSet<Camera> modelCameraSet = [];
    ZVUIWindow? _zvUIWindow;

    // ---- by an object somewhere in a window; outside of windows these do nothing

    /// <summary>The adapter of the window that trans lies in. It is added if the window has none.</summary>
    public static ZVUILayerAdapter? GetAdapter(Transform? trans)
    {
        if (ZVUINew.GetTransUIWindow(trans) is not { } root) return null;
        var adapter = root.SceneObject.GetOrAdd<ZVUILayerAdapter>();
        if (adapter._zvUIWindow == null && root.Get<ZVUIWindow>() is { } window)
        {
            adapter._zvUIWindow = window;
            window.onDepthChange = adapter.OnDepthChange;
        }
        return adapter;
    }

    public static void AdaptEffect(Transform? trans, int overrideOrder) => GetAdapter(trans)?.AddAdaptEffect(trans!, overrideOrder);

    public static void AdaptEffectChildrenOffsetOrder(Transform? trans, int offsetOrder) =>
        GetAdapter(trans)?.SetChildrenOffset(trans!, offsetOrder);

    /// <summary>Stops the canvas on this object from following its window's depth.</summary>
    public static void RemoveSortEntryByTransform(Transform? trans)
    {
        if (GetAdapter(trans) is { } adapter) adapter.RemoveSortEntry(adapter.GetSortEntry(trans!.Get<Canvas>()));
    }

    public static void AdaptModelTrans(Transform? trans) => GetAdapter(trans)?.AddAdaptModelTrans(trans!);

    public static void AdaptModelCamera(Camera? camera)
    {
        if (camera != null) GetAdapter(camera.Transform)?.AddModelCamera(camera);
    }

    // ---- order

    /// <summary>Registers and sorts all canvases and renderers of a tree, overrideOrder steps above where they would stand.</summary>
    public void AddAdaptEffect(Transform trans, int overrideOrder)
    {
        // Depth first, so each canvas has its order before the renderers below it read it.
        foreach (var canvas in new Each<Canvas>(trans, Reach.All))
        {
            var entry = EntryOf(canvas);
            entry.order = overrideOrder;
            SortCanvas(canvas, entry);
        }

        foreach (var renderer in new Each<Renderer>(trans, Reach.All))
        {
            if (CanvasAbove(renderer) is not { } canvas) continue;
            var entry = EntryOf(renderer);
            entry.order = overrideOrder;
            if (overrideOrder >= ZVUIWindow.WINDOW_SPACING)
                Log.Error("ui", $"特效({trans.Name}/{renderer.Name})的sortingOrder大于窗口间隔({ZVUIWindow.WINDOW_SPACING}),请使用菜单修复特效layer层级");
            SortRenderer(renderer, entry, canvas);          // first, since a canvas that this registers takes the window's layer
            renderer.SceneObject.Layer = canvas.SceneObject.Layer;
        }
    }

    /// <summary>Lifts the effects below the canvas on this object by some steps, from the next adaptation or depth change on.</summary>
    public void SetChildrenOffset(Transform trans, int offset)
    {
        if (OwnCanvas(trans) is { } canvas) EntryOf(canvas).childrenOffset = offset;
    }

    /// <summary>Gives the canvas on this object its step. The window's order is added at the next depth change.</summary>
    public void SetAdaptUI(Transform trans, int order)
    {
        if (OwnCanvas(trans) is not { } canvas || IsWindowCanvas(canvas)) return;
        EntryOf(canvas).originOrder = order;
        canvas.SortingOrder = order * ZVUIWindow.CANVAS_SPACING;
    }

    public void UpdateEntry(ZVUILayerSortEntry? entry)
    {
        if (IsGone(entry)) return;
        if (entry.renderComp is Canvas nested) SortCanvas(nested, entry);
        else if (entry.renderComp is Renderer renderer && CanvasAbove(renderer) is { } canvas) SortRenderer(renderer, entry, canvas);
    }

    public void OnDepthChange()
    {
        RemoveInvalidEntry();
        // By index: a renderer may register the canvas above it meanwhile.
        for (var i = 0; i < sortEntryList.Count; i++) UpdateEntry(sortEntryList[i]);
    }

    void SortCanvas(Canvas canvas, ZVUILayerSortEntry entry)
    {
        if (_zvUIWindow == null || IsWindowCanvas(canvas)) return;
        canvas.SortingLayer = _zvUIWindow.SortingLayerName;
        canvas.SortingOrder = WithinWindow(entry, _zvUIWindow.SortingOrder + (entry.order + entry.originOrder) * ZVUIWindow.CANVAS_SPACING);
    }

    void SortRenderer(Renderer renderer, ZVUILayerSortEntry entry, Canvas canvas)
    {
        // A window that has no canvas yet draws in its view layer's, which must not get an entry.
        var steps = entry.order + (canvas.Transform.IsBelow(Transform) ? EntryOf(canvas).childrenOffset : 0);
        renderer.SortingLayer = canvas.SortingLayer;
        renderer.SortingOrder = WithinWindow(entry, canvas.SortingOrder + steps * ZVUIWindow.CANVAS_SPACING + entry.originOrder + 1);
    }

    /// <summary>An override that is far too large gives the window's last order, so that the effect stays below the next window.</summary>
    int WithinWindow(ZVUILayerSortEntry entry, int sortingOrder) =>
        entry.order < ZVUIWindow.WINDOW_SPACING ? sortingOrder : ZVUIUtils.GetWinSortingOrder(Transform) + ZVUIWindow.WINDOW_SPACING - 1;

    /// <summary>The order of the window's own canvas is its depth, which only ZVUIWindow sets.</summary>
    bool IsWindowCanvas(Canvas canvas) => ReferenceEquals(canvas.SceneObject, SceneObject);

    /// <summary>Inactive canvases count: a window may get its depth before it is activated.</summary>
    static Canvas? CanvasAbove(Renderer renderer) => renderer.SceneObject.GetAbove<Canvas>(activeOnly: false);

    static Canvas? OwnCanvas(Transform trans)
    {
        var canvas = trans.Get<Canvas>();
        if (canvas is null) Log.Error("ui", "[UGUI Problem] 请在xml中给节点加上 【single_panel=\"t\"】：" + ZVUIUtils.GetTransPath(trans));
        return canvas;
    }

    // ---- showing and hiding

    /// <summary>Has a model's whole tree follow the window's render layer.</summary>
    public void AddAdaptModelTrans(Transform trans) => modelTransSet.Add(trans);

    /// <summary>Has a camera switched on and off with the window.</summary>
    public void AddModelCamera(Camera camera) => modelCameraSet.Add(camera);

    public void RemoveModelCamera(Camera camera) => modelCameraSet.Remove(camera);

    /// <summary>
    /// Moves the window and its registered parts to a render layer. With adaptUILayer, canvases and renderers that lie
    /// on none of the three window layers stay where they are.
    /// </summary>
    public void SetAdaptLayer(int layer, bool isShow, bool adaptUILayer)
    {
        SceneObject.Layer = layer;
        RemoveInvalidEntry();
        foreach (var entry in sortEntryList)
        {
            var part = entry.renderComp!.SceneObject;
            if (!adaptUILayer || ZVUIWindow.IsViewLayer(part.Layer)) part.Layer = layer;
        }

        modelTransSet.RemoveWhere(static model => model == null);
        using var models = PooledList<Transform>.Rent();         // a copy, because the scripts' layer hook may register more
        models.Items.AddRange(modelTransSet);
        foreach (var model in models.Items) ZVUINew.SetLayer(layer, model, null);

        modelCameraSet.RemoveWhere(static camera => camera == null);
        foreach (var camera in modelCameraSet) camera.Enabled = isShow;
    }

    protected override void Awake() => UpdateSortEntryDict();

    protected override void FirstStep()
    {
        GetAdapter(Transform);
        OnDepthChange();
    }
}
