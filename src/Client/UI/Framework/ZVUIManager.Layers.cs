using System.Globalization;
using System.Numerics;
using Client.UI.Widgets;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;

namespace Client.UI.Framework;

/// <summary>
/// The view layers: canvases below the root that hold the windows. A layer's index in the list is also the name of its
/// sorting layer, so every window of a later layer is drawn above all windows of an earlier one.
/// </summary>
sealed partial class ZVUIManager
{
    /// <summary>The camera and the element templates come before the layers.</summary>
    const int FirstLayerSibling = 2;

    static readonly OrderedDictionary<string, Transform> m_layer_trans_list = [];

    /// <summary>The index of the layer in which each window was last placed, by the window's object name.</summary>
    static readonly Dictionary<string, int> m_view_layer_dict = [];
    static List<string> m_layer_name_list = [];

    /// <summary>Installs the layers, lowest first. A layer that exists is kept and renumbered, with the windows in it.</summary>
    public static void InitViewLayer(List<string> layer_name_list)
    {
        var canvas = Instance.m_root;
        m_layer_name_list = [.. layer_name_list];
        m_layer_trans_list.Clear();
        for (var i = 0; i < m_layer_name_list.Count; i++)
        {
            var name = m_layer_name_list[i];
            var layer = canvas.Find(name) ?? CreateViewLayer(Layers.UI, name, SortingLayerName(i), canvas);
            m_layer_trans_list[name] = layer;
            layer.SiblingIndex = FirstLayerSibling + i;
            layer.Get<Canvas>()?.SortingLayer = SortingLayerName(i);
            for (var child = 0; child < layer.ChildCount; child++)
            {
                layer.Child(child).SceneObject.GetOrAdd<ZVUILayerAdapter>();
                SetViewLayer(layer.Child(child), i);
            }
        }
    }

    /// <summary>Makes a canvas that fills its parent. It becomes a view layer only through InitViewLayer.</summary>
    public static RectTransform CreateViewLayer(int layer, string name, string sorting_layer_name, Transform root)
    {
        var rect = RectTransform.Create(name, root);
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        rect.SizeDelta = Vector2.Zero;
        rect.SceneObject.Layer = layer;
        var canvas = rect.SceneObject.Add<Canvas>();
        canvas.OverrideSorting = true;
        canvas.SortingLayer = sorting_layer_name;
        return rect;
    }

    /// <summary>The layer's index. An unknown name gives 0, as the first layer does.</summary>
    public static int GetViewLayerByName(string layer_name) => Math.Max(m_layer_name_list.IndexOf(layer_name), 0);

    public static Transform[] GetAllLayerTrans() => [.. m_layer_trans_list.Values.Where(static layer => layer != null)];

    /// <summary>Moves a window into the layer of this index. It keeps its place in the world.</summary>
    public static void SetViewLayer(Transform? trans, int layer_name)
    {
        if (trans == null) return;
        if (trans.Get<Canvas>() is { } canvas)
        {
            canvas.OverrideSorting = true;
            canvas.SortingLayer = SortingLayerName(layer_name);
        }
        if (LayerRoot(layer_name) is { } layer) trans.SetParent(layer);
        m_view_layer_dict[trans.Name] = layer_name;
        trans.Get<ZVUILayerAdapter>()?.OnDepthChange();         // its effects change their sorting layer, too
    }

    /// <summary>The index of the layer in which a window was placed, or 0.</summary>
    public static int GetViewLayer(Transform? trans) => trans == null ? 0 : m_view_layer_dict.GetValueOrDefault(trans.Name);

    /// <summary>The window of a plugin, compiled or scripted, shown or hidden.</summary>
    public static Transform? GetViewTrans(string name)
    {
        var window = name + WINDOW_END;
        return LayerRoot(m_view_layer_dict.GetValueOrDefault(window))?.Find(window);
    }

    internal static string SortingLayerName(int index) => index.ToString(CultureInfo.InvariantCulture);

    static Transform? LayerRoot(int index) =>
        (uint)index < m_layer_name_list.Count ? m_layer_trans_list.GetValueOrDefault(m_layer_name_list[index]).OrNull() : null;
}
