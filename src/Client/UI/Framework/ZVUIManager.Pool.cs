using Client.Diagnostics;
using Client.Resources.Older;
using Engine.Objects;

namespace Client.UI.Framework;

/// <summary>The pool that owns the windows of compiled plugins. Script windows belong to the resource layer.</summary>
sealed partial class ZVUIManager
{
    /// <summary>The object name of a window is its plugin's name with this ending.</summary>
    public const string WINDOW_END = "_uiwindow";

    /// <summary>The pool grows past this size only while too few of its windows are hidden.</summary>
    public const int MAX_WINDOW_NUM = 7;

    const string TemplateFolder = "prefab/ui/ui_window/";

    static WindowPool? s_window_pool;

    public static void WindowPoolInit() => s_window_pool = new WindowPool("[ERROR]NO WindowBaseView: ");

    /// <summary>
    /// The plugin's window, moved to the end of its siblings. With force, a missing one is made in the view layer of this index
    /// and sent "action_init". That message shows a window which has a controller; any other stays hidden.
    /// </summary>
    public static ZVUIWindow? CreateWindow(string plugin_name, bool force, string? obj_name, int layer_name)
    {
        if (string.IsNullOrEmpty(obj_name)) obj_name = plugin_name + WINDOW_END;
        var trans = GetWindow(obj_name) ?? (force ? LoadWindow(plugin_name, obj_name, layer_name) : null);
        if (trans == null) return null;
        var window = trans.SceneObject.GetOrAdd<ZVUIWindow>();
        window.SetSiblingIndex(-1);
        return window;
    }

    /// <summary>The pooled window of this object name, which now counts as the most recently used.</summary>
    public static Transform? GetWindow(string fullName) => s_window_pool?.Find(fullName);

    /// <summary>Destroys a pooled window at once. A routine of the window that calls this runs on to its next wait.</summary>
    public static void RemoveWindow(string name) => s_window_pool?.Destroy(name);

    static Transform? LoadWindow(string plugin_name, string obj_name, int layer_name)
    {
        if (s_window_pool is null) Init(null);
        // The copy must be active at first: a view counts its nodes when it is hidden, and the pool evicts by that count.
        var window = ResourceManager.LoadInstantiate(TemplateFolder + obj_name, LayerRoot(layer_name))?.Transform;
        if (window == null)
        {
            Debuger.LogError("[GetPluginTrans]: window not exist! : " + plugin_name);
            return null;
        }
        window.Name = obj_name;
        SetViewLayer(window, layer_name);
        s_window_pool!.Adopt(plugin_name, obj_name, window);
        return window;
    }
}
