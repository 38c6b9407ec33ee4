using System.Collections;
using System.Numerics;
using Client.App;
using Client.Common;
using Client.Common.Containers;
using Client.Diagnostics;
using Client.Resources.Older;
using Engine;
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

    static ObjectPool<string, Transform>? s_window_pool;

    readonly record struct NodeStat(int node, string name);

    public static void WindowPoolInit() => s_window_pool = new ObjectPool<string, Transform>(MAX_WINDOW_NUM)
    {
        HandlePreAddCallback = WindowPreAddCallback,
        CanRemove = WindowCanRemove,
        HandleRemove = WindowRemove,
    };

    /// <summary>
    /// The plugin's window, moved behind its siblings. With force, a missing one is made in the view layer of this index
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
    public static Transform? GetWindow(string fullName) => s_window_pool?[fullName] is { } window && window != null ? window : null;

    /// <summary>Destroys a pooled window at once. A routine of the window that calls this runs on to its next wait.</summary>
    public static void RemoveWindow(string name)
    {
        Util.SetActiveSelf(GetWindow(name), false);
        s_window_pool?.DeleteObject(name);
    }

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
        (window.LocalScale, window.LocalPosition) = (Vector3.One, Vector3.Zero);
        s_window_pool!.AddObject(obj_name, window);             // before the message, whose delivery asks for this window again
        Util.SetActiveSelf(window, false);
        MsgManager.Broadcast(MsgHelper.Action(plugin_name, "action_init"), new Hashtable { ["trans"] = window });
        return window;
    }

    public static bool IsWhiteListWindow(string name) => name == "Chat_uiwindow";

    public static bool WindowCanRemove(string name, Transform? window) => window == null || (!window.SceneObject.Active && !IsWhiteListWindow(name));

    /// <summary>Destroys a hidden window that left the pool. A shown one is put back.</summary>
    public static void WindowRemove(string name, Transform? window)
    {
        if (window == null) return;
        if (window.SceneObject.Active) s_window_pool?.AddObject(name, window);
        else window.SceneObject.DestroyNow();
    }

    /// <summary>Before a full pool takes another window, it destroys all hidden ones, the largest first.</summary>
    public static void WindowPreAddCallback()
    {
        if (s_window_pool is not { } pool || pool.GetObjectSize() < MAX_WINDOW_NUM) return;
        var hidden = new List<NodeStat>();
        foreach (var (name, window) in pool.GetObjectHash())
        {
            if (!WindowCanRemove(name, window)) continue;
            if (window == null) hidden.Add(new NodeStat(0, name));
            else if (window.Get<WindowBaseView>() is { } view) hidden.Add(new NodeStat(view.TotalNodeCount(), name));
            else Log.Error("ui", "[ERROR]NO WindowBaseView: " + name);
        }
        hidden.Sort(static (a, b) => b.node.CompareTo(a.node));
        foreach (var stat in hidden) pool.DeleteObject(stat.name);
    }
}
