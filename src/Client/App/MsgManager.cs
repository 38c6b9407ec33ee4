using System.Collections;
using Client.Common;
using Client.Diagnostics;
using Client.Net;
using Engine.Lua;

namespace Client.App;

/// <summary>
/// The message bus. A key is "plugin:action"; a message may carry a table of parameters. These hear it, in this order:
/// the scripts' handlers of the key, until one says that it is handled; if none did, those of the key with ":DEFAULT";
/// whoever hears the keys to which it is forwarded; and, unless a handler cut it, compiled listeners and the plugin itself.
/// Handlers may send messages, and add and remove handlers. What they throw reaches the sender. Main thread only.
/// </summary>
static class MsgManager
{
    const string DefaultEnding = ":DEFAULT";
    const int MostForwards = 100;

    static readonly Dictionary<string, List<LuaFunction>> m_handle_func = [];

    /// <summary>The same lists as those under "key:DEFAULT", by the key alone, so that no message has to join texts.</summary>
    static readonly Dictionary<string, List<LuaFunction>> s_default_func = [];
    static readonly Dictionary<string, List<string>> m_handle_action = [];

    /// <summary>Whether a forwarded message may open the plugin's window.</summary>
    static readonly Dictionary<string, bool> m_force_get_controller = [];
    static Callback<string, string>? m_broadcast_msg_to_luacbk;

    static int s_forwards;                  // nested ones that are under way
    static bool s_isLooping;

    /// <summary>For tools: each key as it comes, before anybody else hears of it.</summary>
    public static event Callback<string>? Passing;

    public static void Init() { }

    /// <summary>What MarkAsPermanent of Messenger names stays, as does what was said about opening windows.</summary>
    public static void UnInit()
    {
        m_handle_func.Clear();
        s_default_func.Clear();
        m_handle_action.Clear();
        Messenger.Cleanup();
        m_broadcast_msg_to_luacbk = null;
    }

    // ---- sending

    /// <summary>Whether a script cut it.</summary>
    public static bool Broadcast(string key, Hashtable? table = null)
    {
        var answer = Ask(key, table);
        if (m_handle_action.TryGetValue(key, out var others) && BeginForwards(key))
        {
            try
            {
                for (var i = 0; i < others.Count && !s_isLooping; i++) Broadcast(others[i], table);
            }
            finally
            {
                EndForwards();
            }
        }
        if (answer.m_is_cut) return true;
        Messenger.Broadcast(key, table);
        return false;
    }

    /// <summary>The answer of the last who was asked. Compiled listeners don't hear it.</summary>
    public static LuaReturn BroadcastWithReturn(string key, Hashtable? table = null)
    {
        var answer = Ask(key, table);
        if (!answer.m_is_cut && m_handle_action.TryGetValue(key, out var others) && BeginForwards(key))
        {
            try
            {
                for (var i = 0; i < others.Count && !s_isLooping; i++) answer = BroadcastWithReturn(others[i], table);
            }
            finally
            {
                EndForwards();
            }
        }
        return answer.m_is_cut ? answer : Messenger.DefaultRoute(key, table);
    }

    /// <summary>For scripts: the text "#null#" stands for a value that is there and null. Logs every pair, so it isn't for each frame.</summary>
    public static LuaReturn LuaBroadcast(string key, LuaTable? table)
    {
        if (table == null) return BroadcastWithReturn(key);
        var param = new Hashtable();
        foreach (var (name, value) in table.ToPairs<object, object?>())
        {
            var given = name is string && value?.ToString() == "#null#" ? null : value;
            param[name] = given;
            Debuger.LogError($"{name}: {ForLog(name, given)}");
        }
        return BroadcastWithReturn(key, param);
    }

    /// <summary>Without what a player keeps secret.</summary>
    static string ForLog(object name, object? value) =>
        value == null ? "null" :
        name is string text && text.Contains("passw", StringComparison.OrdinalIgnoreCase) ? "***" : RequestLog.Masked($"{value}");

    /// <summary>To the one callback that takes messages for scripts, if there is one.</summary>
    public static void BroadcastToLua(string key, string text)
    {
        try
        {
            m_broadcast_msg_to_luacbk?.Invoke(key, text);
        }
        catch (Exception e)
        {
            Debuger.LogWarning($"The scripts failed at the message {key}: {e.Message}");
        }
    }

    static LuaReturn Ask(string key, Hashtable? table)
    {
        Passing?.Invoke(key);
        var answer = BaseHandle(m_handle_func, key, table);
        return answer.m_is_handled ? answer : BaseHandle(s_default_func, key, table);
    }

    static LuaReturn BaseHandle(Dictionary<string, List<LuaFunction>> handlers, string key, Hashtable? table)
    {
        var answer = default(LuaReturn);
        if (!handlers.TryGetValue(key, out var functions)) return answer;
        for (var i = 0; i < functions.Count && !answer.m_is_handled; i++) answer = CallHandleFunc(functions[i], table);
        return answer;
    }

    /// <summary>A handler returns: handled, cut, result. Any of them may be missing.</summary>
    static LuaReturn CallHandleFunc(LuaFunction function, Hashtable? table)
    {
        if (!function.CanBeUsed()) return default;
        using var call = new LuaCall(function);
        if (table != null) call.Push(table);
        call.Run(3);
        return new LuaReturn(call.Get<object?>(1) is true, call.Get<object?>(2) is true) { m_ret = call.Get<object?>(3) };
    }

    /// <summary>Forwards may lead back to their own key, which no call stack survives: then all that are under way end.</summary>
    static bool BeginForwards(string key)
    {
        if (s_forwards == MostForwards)
        {
            s_isLooping = true;
            Debuger.LogError($"The message {key} was forwarded {MostForwards} times: its forwards lead back to itself");
            return false;
        }
        s_forwards++;
        return true;
    }

    static void EndForwards()
    {
        if (--s_forwards == 0) s_isLooping = false;
    }

    // ---- who hears what

    public static void AddListener(string key, LuaFunction? function)
    {
        if (string.IsNullOrEmpty(key)) return;
        if (function == null)
        {
            Debuger.LogError("## Register LuaFunction null. ## key = " + key);
            return;
        }
        if (!m_handle_func.TryGetValue(key, out var functions)) m_handle_func[key] = functions = [];
        if (key.EndsWith(DefaultEnding, StringComparison.Ordinal)) s_default_func[key[..^DefaultEnding.Length]] = functions;
        functions.Add(function);
    }

    /// <summary>Scripts end here with whatever is no function.</summary>
    public static void AddListener(string key, object other) =>
        Debuger.LogError($"[Register LuaFunction type error.] key = {key}  type = {other.GetType().Name}");

    /// <summary>Forwards the key's messages to another key.</summary>
    public static void AddListener(string key, string handler, bool force_get)
    {
        if (string.IsNullOrEmpty(key)) return;
        if (string.IsNullOrEmpty(handler))
        {
            Debuger.LogError("[Register Plugin:Action null.] key = " + key);
            return;
        }
        m_force_get_controller[handler] = force_get;
        if (!m_handle_action.TryGetValue(key, out var others)) m_handle_action[key] = others = [];
        others.Add(handler);
    }

    public static void LuaRemoveListener(string key, LuaFunction? function)
    {
        if (function == null || string.IsNullOrEmpty(key)) Debuger.LogError("RemoveListener param error. ");
        else if (!m_handle_func.TryGetValue(key, out var functions)) Debuger.LogError("RemoveListener key not exist: " + key);
        else if (!functions.Remove(function)) Debuger.LogError("RemoveListener LuaFunction not exist: " + key);
    }

    public static void RemoveListener(string key, string handler)
    {
        if (string.IsNullOrEmpty(handler) || string.IsNullOrEmpty(key)) Debuger.LogError("RemoveListener param error. ");
        else if (!m_handle_action.TryGetValue(key, out var others)) Debuger.LogError("[RemoveListener key not exist]: " + key);
        else if (!others.Remove(handler)) Debuger.LogError("[RemoveListener Plugin:Action not exist]: " + key);
    }

    // Compiled listeners: of messages without a table, and of those with one. Internal, since scripts can't tell them apart.

    internal static void AddListener(string key, Callback listener) => Messenger.AddListener(key, listener);
    internal static void AddListener(string key, Callback<Hashtable> listener) => Messenger.AddListener(key, listener);
    internal static void RemoveListener(string key, Callback listener) => Messenger.RemoveListener(key, listener);
    internal static void RemoveListener(string key, Callback<Hashtable> listener) => Messenger.RemoveListener(key, listener);

    // Those with a result are kept, but no message asks them.

    internal static void AddListenerWithReturn(string key, Callback2<object?> listener) => Messenger.AddListener(key, listener);
    internal static void AddListenerWithReturn(string key, Callback2<object?, Hashtable> listener) => Messenger.AddListener(key, listener);
    internal static void RemoveListener2(string key, Callback2<object?> listener) => Messenger.RemoveListener(key, listener);
    internal static void RemoveListener2(string key, Callback2<object?, Hashtable> listener) => Messenger.RemoveListener(key, listener);

    /// <summary>The one callback for BroadcastToLua.</summary>
    public static void SetMsgToLuaCbk(Callback<string, string>? callback) => m_broadcast_msg_to_luacbk = callback;

    public static bool ForceGetController(string key) => m_force_get_controller.GetValueOrDefault(key, true);

    /// <summary>Whether each name says the type of its value: "count:Int32".</summary>
    public static bool CheckParam(Hashtable table)
    {
        foreach (DictionaryEntry pair in table)
        {
            var parts = ((string)pair.Key).Split(':');
            if (parts.Length < 2)
            {
                Debuger.LogError("[CheckParam]: param name err.");
                return false;
            }
            if (pair.Value?.GetType().Name != parts[1])
            {
                Debuger.LogError("[CheckParam]: param value err.");
                return false;
            }
        }
        return true;
    }
}
