using System.Collections;
using Client.App;
using Client.Common;
using Client.Diagnostics;
using Engine.Objects;
using Engine.Scenes;
using Engine.UI.Layout;

namespace Client.UI.Framework;

/// <summary>The root of the UI and the windows of compiled plugins. Main thread only.</summary>
static class ZVUIManager
{
    const string WINDOW_END = "_uiwindow";

    static readonly Dictionary<string, Transform> s_windows = [];
    static SceneObject? s_root;

    /// <summary>Null until the managers start.</summary>
    public static Transform? root => s_root?.Transform;

    /// <summary>A scene may bring a canvas of the manager's name.</summary>
    public static void Init(Callback? onCompleted)
    {
        if (s_root == null) s_root = Scene.Find(nameof(ZVUIManager)) ?? RectTransform.Create(nameof(ZVUIManager)).SceneObject;
        onCompleted?.Invoke();
    }

    /// <summary>Hides all windows, which ends what runs in them.</summary>
    public static void UnInit()
    {
        foreach (var window in s_windows.Values) Util.SetActiveSelf(window, false);
    }

    public static int GetViewLayerByName(string layer_name) => 0;

    /// <summary>The plugin's window. Force makes it if there is none; the plugin's action_init has begun when the call returns.</summary>
    public static Transform? CreateWindow(string plugin_name, bool force, string? obj_name, int layer_name)
    {
        var name = string.IsNullOrEmpty(obj_name) ? plugin_name + WINDOW_END : obj_name;
        if (s_windows.TryGetValue(name, out var window) && window != null) return window;
        if (!force) return null;
        if (BuiltIn.Load<SceneObject>("prefab/ui/ui_window/" + name) is not { } template)
        {
            Debuger.LogError("[GetPluginTrans]: window not exist! : " + plugin_name);
            return null;
        }
        window = template.Copy(root).Transform;
        window.SceneObject.Name = name;
        window.SceneObject.Active = false;
        s_windows[name] = window;               // the message asks for this window
        MsgManager.Broadcast(MsgHelper.Action(plugin_name, "action_init"), new Hashtable { ["trans"] = window });
        return window;
    }

    public static void RemoveWindow(string name)
    {
        if (!s_windows.Remove(name, out var window) || window == null) return;
        window.SceneObject.DestroyNow();
    }
}
