using Client.Common;
using Client.Resources.Pools;
using Client.UI.Framework;
using Client.UI.Kit;
using Client.UI.Widgets;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Meshes;
using Engine.UI.Pointers;

namespace Client.UI.Facade;

// Render layers, sorting, render queues and the order of siblings.
static partial class ZVUINew
{
    /// <summary>The scripts' hook, called with the target and the layer after each SetLayer.</summary>
    public static Callback<Transform, int>? SetLayerCb;

    static Material? Font_CloseZTest, Texture_CloseZTest, UGUI_CloseZTest;

    /// <summary>Sets the layer of the target's whole tree, inactive objects included.</summary>
    public static void SetLayer(int layer, Transform? trans, string? path = null)
    {
        if (GetTarget(trans, path) is not { } target) return;
        Util.SetLayer(target.SceneObject, layer);
        SetLayerCb.CallAll(target, layer);
    }

    /// <summary>-1 for an unknown name.</summary>
    public static int GetLayerByName(string layerName) => Layers.Number(layerName);

    public static int GetUISceneLayer() => Layers.Number("UI_19");

    /// <summary>Puts a tree on the layer of scenes inside windows, and makes the camera, if given, draw that layer alone.</summary>
    public static void SetUISceneLayer(Transform? trans, Camera? camera = null)
    {
        SetLayer(GetUISceneLayer(), trans);
        if (camera != null) camera.CullingMask = 1 << GetUISceneLayer();
    }

    /// <summary>The lowest layer that the camera draws; 0 if it draws none.</summary>
    public static int GetCameraLayer(Transform? trans, string? path = null) =>
        Find<Camera>(trans, path) is { CullingMask: not 0 and var mask } ? int.TrailingZeroCount(mask) : 0;

    public static void SetCameraDepth(float depth, Transform? trans, string? path = null) =>
        GetTargetOfBase(trans, path)?.Get<Camera>()?.Depth = depth;

    public static void SetSortLayer(Transform? trans, string layer)
    {
        foreach (var renderer in Each<Renderer>(trans, Reach.All)) renderer.SortingLayer = layer;
    }

    public static void SetSortOrder(Transform? trans, int order)
    {
        foreach (var renderer in Each<Renderer>(trans, Reach.All)) renderer.SortingOrder = order;
    }

    public static void SetFirstChildRenderOrder(Transform? trans, int order) =>
        GetTrans(trans)?.SceneObject.GetBelow<Renderer>(activeOnly: false)?.SortingOrder = order;

    /// <summary>Gives the renderers at and below the target rising orders, beginning with this one.</summary>
    public static void SetRenderLayerOrder(int layer, int order, Transform? trans, string? path = null)
    {
        foreach (var renderer in Each<Renderer>(trans, path, Reach.All))
        {
            renderer.SortingLayer = ZVUIManager.SortingLayerName(layer);
            renderer.SortingOrder = order++;
        }
    }

    public static void SetListRenderLayerOrder(int[] layer, int[] order, Transform?[] trans, string?[] path)
    {
        for (var i = 0; i < layer.Length; i++) SetRenderLayerOrder(layer[i], order[i], trans[i], path[i]);
    }

    public static void SetUIPanelSortingLayerId(int sorting_layer_id, Transform? trans, string? path = null) =>
        Find<Canvas>(trans, path)?.SortingLayer = ZVUIManager.SortingLayerName(sorting_layer_id);

    /// <summary>The sorting layer of the target's canvas, or "1" if it has none.</summary>
    public static string GetUIPanelSortingLayerId(Transform? trans, string? path = null) => Find<Canvas>(trans, path)?.SortingLayer ?? "1";

    public static void SetCanvasSortingOrder(int order, Transform? trans, string? path = null) =>
        FindOrLog<Canvas>(trans, path, "Canvas", "[SetCanvasSortingOrder] Error")?.SortingOrder = order;

    /// <summary>The order of the target's renderer, else of its parent's canvas, else 0. Throws if the target is missing.</summary>
    public static int GetSortingOrder(Transform? transform, string? path = null)
    {
        var target = RequireTrans(transform, path);
        return target.Get<Renderer>()?.SortingOrder ?? Find<Canvas>(target.Parent)?.SortingOrder ?? 0;
    }

    /// <summary>
    /// Sets the order of the target's renderer and canvas. If it lacks one, the flags let the renderers below it or its parent's canvas
    /// take the order. Throws if the target is missing.
    /// </summary>
    public static void SetSortingOrder(Transform? transform, string? path, int sortingOrder, bool setChildRenderers = false,
        bool setParentCanvas = false)
    {
        var target = RequireTrans(transform, path);
        if (target.Get<Renderer>() is { } renderer) renderer.SortingOrder = sortingOrder;
        else if (setChildRenderers) SetSortOrder(target, sortingOrder);
        (target.Get<Canvas>() ?? (setParentCanvas ? Find<Canvas>(target.Parent) : null))?.SortingOrder = sortingOrder;
    }

    /// <summary>Sorts the renderers below the target as one thing, at the layer and order of its window.</summary>
    public static void SetSortingGroupInheritWindow(Transform? trans, string? path = null)
    {
        if (Find<Canvas>(GetTransUIWindow(GetTarget(trans, path))) is not { } canvas) return;
        var group = FindOrAdd<SortingGroup>(trans, path)!;
        group.SortingLayer = canvas.SortingLayer;
        group.SortingOrder = canvas.SortingOrder;
    }

    /// <summary>Stops the target's order from following its window's depth.</summary>
    public static void RemoveCanvasAutoAdapter(Transform? trans, string? path = null)
    {
        if (GetTarget(trans, path) is { } target) ZVUILayerAdapter.RemoveSortEntryByTransform(target);
    }

    public static void SetRenderQueue(int render_queue, Transform? trans, string? path = null)
    {
        foreach (var renderer in Each<Renderer>(trans, path, Reach.All)) renderer.Material.Queue = render_queue;
        foreach (var image in Each<Image>(trans, path, Reach.All)) MaterialOf(image).Queue = render_queue;
    }

    /// <summary>
    /// Switching off gives every graphic a material without depth test, and switching on restores the
    /// default material. `inner` has no effect.
    /// </summary>
    public static void SwitchUIZTest(Transform? trans, bool inner, bool isOn)
    {
        if (Font_CloseZTest == null)
        {
            ResMgr.LoadObject("Materials/Font_CloseZTest", static loaded => Font_CloseZTest = loaded as Material);
            ResMgr.LoadObject("Materials/Texture_CloseZTest", static loaded => Texture_CloseZTest = loaded as Material);
            ResMgr.LoadObject("Materials/UGUI_CLoseZTest", static loaded => UGUI_CloseZTest = loaded as Material);
        }
        foreach (var graphic in Each<Graphic>(trans, Reach.All)) graphic.Material = isOn ? null : UGUI_CloseZTest;
    }

    public static void SetAsFront(Transform? trans, string? path = null)
    {
        if (GetTransOrLog(trans, path) is { } target) SetSiblingIndex(-1, target);
    }

    /// <summary>-1 means last. Any other index is clamped.</summary>
    public static void SetSiblingIndex(int index, Transform? trans, string? path = null)
    {
        if (GetTransOrLog(trans, path) is { Parent.ChildCount: var count } target)
            target.SiblingIndex = index == -1 ? count - 1 : Math.Clamp(index, 0, count - 1);
    }

    /// <summary>Also switches the ray casters of the canvases at and below the target.</summary>
    public static void SetCanvasGroupBlocksRaycasts(bool blocksRaycasts, Transform? trans, string? path = null)
    {
        if (FindOrLog<CanvasGroup>(trans, path, "component") is not { } group) return;
        group.BlocksRaycasts = blocksRaycasts;
        foreach (var caster in Each<CanvasRayCaster>(group.Transform, Reach.All)) caster.Enabled = blocksRaycasts;
    }

    public static void SetCanvasEventCamera(Camera? camera, Transform? trans, string? path = null) =>
        FindOrLog<Canvas>(trans, path, "Canvas")?.Camera = camera;

    public static void SetWidgetDepth(int depth, Transform? trans, string? path = null) => Find<IKitWidget>(trans, path)?.Depth = depth;

    public static int GetWidgetDepth(Transform? trans, string? path = null) => Find<IKitWidget>(trans, path)?.Depth ?? 0;

    public static void SetPanelDepth(int depth, Transform? trans, string? path = null) => Find<KitPanel>(trans, path)?.Depth = depth;

    static Transform RequireTrans(Transform? trans, string? path) =>
        GetTrans(trans, path) ?? throw new ArgumentException("No node found at path " + path);

    static void ForgetZTestMaterials()
    {
        Font_CloseZTest = null;
        Texture_CloseZTest = null;
        UGUI_CloseZTest = null;
    }
}
