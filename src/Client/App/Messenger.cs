using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;
using Client.App.Windows;
using Client.Common;
using Client.Diagnostics;
using Engine.Lua;
using Engine.Objects;

namespace Client.App;

/// <summary>
/// The compiled side of the message bus: holds listeners by key, and routes a message to the plugin that its key names. Main thread only.
/// </summary>
static partial class Messenger
{
    /// <summary>All listeners of a key in one delegate.</summary>
    static readonly Dictionary<string, Delegate> eventTable = [];
    static readonly List<string> permanentMessages = [];

    /// <summary>Matches a bracketed part of an action name, such as "[12]" in "action_[12]_item".</summary>
    [GeneratedRegex(@"\[[^\]]*\]")]
    internal static partial Regex EVENT_REGEX { get; }

    // ---- listeners

    public static void AddListener(string key, Delegate listener)
    {
        if (eventTable.TryGetValue(key, out var known) && known.GetType() != listener.GetType())
            throw new ArgumentException(
                $"Attempting to add listener with inconsistent signature for event type {key}. Current listeners have type "
                    + $"{known.GetType().Name} and listener being added has type {listener.GetType().Name}");
        eventTable[key] = Delegate.Combine(known, listener);
    }

    public static void RemoveListener(string key, Delegate listener)
    {
        if (!eventTable.TryGetValue(key, out var known))
        {
            Debuger.LogError($"Attempting to remove listener for type \"{key}\" but Messenger doesn't know about this event type.");
            return;
        }
        if (known.GetType() != listener.GetType())
            throw new ArgumentException(
                $"Attempting to remove listener with inconsistent signature for event type {key}. Current listeners have type "
                    + $"{known.GetType().Name} and listener being removed has type {listener.GetType().Name}");
        if (Delegate.Remove(known, listener) is { } left) eventTable[key] = left;
        else eventTable.Remove(key);
    }

    public static bool HasListener(string key, Delegate listener) => eventTable.TryGetValue(key, out var known)
        && known.GetInvocationList().Contains(listener);

    /// <summary>Makes the key's listeners survive Cleanup.</summary>
    public static void MarkAsPermanent(string key) => permanentMessages.Add(key);

    public static void Cleanup()
    {
        foreach (var key in eventTable.Keys)
            if (!permanentMessages.Contains(key)) eventTable.Remove(key);
    }

    public static void PrintEventTable()
    {
        Debuger.Log("\t\t\t=== MESSENGER PrintEventTable ===");
        foreach (var (key, listeners) in eventTable) Debuger.Log($"\t\t\t{key}\t\t{listeners}");
    }

    // ---- messages

    /// <summary>
    /// Calls the key's listeners, then the plugin. A message with a table reaches only listeners that take one, and a message without a
    /// table only listeners that take none.
    /// </summary>
    public static void Broadcast(string key, Hashtable? table)
    {
        if (eventTable.TryGetValue(key, out var listeners))
        {
            if (table == null) (listeners as Callback)?.Invoke();
            else (listeners as Callback<Hashtable>)?.Invoke(table);
        }
        DefaultRoute(key, table);
    }

    /// <summary>Runs the action on the plugin that a "plugin:action" key names. Keys of any other form are ignored.</summary>
    public static LuaReturn DefaultRoute(string key, Hashtable? table)
    {
        var colon = key.IndexOf(':');
        if (colon < 0 || key.IndexOf(':', colon + 1) >= 0 || PluginManager.GetPlugin(key.AsSpan(0, colon)) is not { } plugin)
            return default;
        var force = MsgManager.ForceGetController(key);
        var controller = plugin.GetController(force);
        switch ((EnumPluginType)plugin.GetPluginType())
        {
            case EnumPluginType.UI when controller is Component window:
                RunOnWindow(window, key[(colon + 1)..], table, force);
                break;
            case EnumPluginType.SYSTEM:
                return RunOnSystem(controller!, key[(colon + 1)..], table);
            case EnumPluginType.LUA when (controller as LuaTable)?.Get<object?>(key[(colon + 1)..]) is LuaFunction function:
                _ = table == null ? function.Call() : function.Call(table);
                break;
        }
        return default;
    }

    static void RunOnWindow(Component window, string action, Hashtable? table, bool force)
    {
        if (!window.SceneObject.ActiveInHierarchy)
        {
            if (!force) return;
            window.SceneObject.Active = true;
        }
        if (window is not BaseController controller) return;
        var delivered = new Hashtable { ["action"] = EVENT_REGEX.Replace(action, "_d_") };
        if (table != null) delivered["param"] = table;
        controller.StartRoutine(controller.action_execute(delivered));
    }

    /// <summary>
    /// Calls an action of a SYSTEM plugin. Keys can come from scripts, so only public methods that the plugin's own class declares with one
    /// Hashtable parameter are allowed.
    /// </summary>
    static LuaReturn RunOnSystem(object system, string action, Hashtable? table)
    {
        const BindingFlags own = BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;
        var method = system.GetType().GetMethod(action, own, [typeof(Hashtable)]);
        return method?.Invoke(system, BindingFlags.DoNotWrapExceptions, null, [table], null) is LuaReturn answer ? answer : default;
    }
}
