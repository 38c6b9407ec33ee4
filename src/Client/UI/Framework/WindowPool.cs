using System.Collections;
using System.Numerics;
using Client.App;
using Client.App.Windows;
using Client.Common;
using Client.Common.Containers;
using Engine;
using Engine.Objects;

namespace Client.UI.Framework;

/// <summary>The windows of compiled plugins, by object name. The canvas UI and the older kit each have one such pool.</summary>
sealed class WindowPool : ObjectPool<string, Transform>
{
    readonly string _noViewError;

    readonly record struct NodeStat(int node, string name);

    /// <param name="noViewError">Logged, with the window's name after it, when a window can't be evicted because it has no view.</param>
    public WindowPool(string noViewError) : base(ZVUIManager.MAX_WINDOW_NUM)
    {
        _noViewError = noViewError;
        HandlePreAddCallback = WindowPreAddCallback;
        CanRemove = WindowCanRemove;
        HandleRemove = WindowRemove;
    }

    /// <summary>The window of this name, which now counts as the most recently used.</summary>
    public Transform? Find(string name) => this[name].OrNull();

    /// <summary>Takes a new window, hides it, and sends its plugin "action_init".</summary>
    public void Adopt(string plugin, string name, Transform window)
    {
        window.Name = name;
        window.LocalScale = Vector3.One;
        window.LocalPosition = Vector3.Zero;
        AddObject(name, window);             // before the message, whose delivery asks for this window again
        Util.SetActiveSelf(window, false);
        MsgManager.Broadcast(MsgHelper.Action(plugin, "action_init"), new Hashtable { ["trans"] = window });
    }

    public void Destroy(string name)
    {
        Util.SetActiveSelf(Find(name), false);
        DeleteObject(name);
    }

    public static bool IsWhiteListWindow(string name) => name == "Chat_uiwindow";

    public static bool WindowCanRemove(string name, Transform? window) => window == null
        || (!window.SceneObject.Active && !IsWhiteListWindow(name));

    /// <summary>Destroys a hidden window that left the pool. A shown one is put back.</summary>
    public void WindowRemove(string name, Transform? window)
    {
        if (window == null) return;
        if (window.SceneObject.Active) AddObject(name, window);
        else window.SceneObject.DestroyNow();
    }

    /// <summary>Before a full pool takes another window, it destroys all hidden ones, the largest first.</summary>
    public void WindowPreAddCallback()
    {
        if (GetObjectSize() < ZVUIManager.MAX_WINDOW_NUM) return;
        var hidden = new List<NodeStat>();
        foreach (var (name, window) in GetObjectHash())
        {
            if (!WindowCanRemove(name, window)) continue;
            if (window == null) hidden.Add(new NodeStat(0, name));
            else if (window.Get<WindowBaseView>() is { } view) hidden.Add(new NodeStat(view.TotalNodeCount(), name));
            else Log.Error("ui", _noViewError + name);
        }
        hidden.Sort(static (a, b) => b.node.CompareTo(a.node));
        foreach (var stat in hidden) DeleteObject(stat.name);
    }
}
