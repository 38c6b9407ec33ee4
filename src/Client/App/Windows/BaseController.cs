using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;
using Client.Diagnostics;
using Engine;
using Engine.Objects;

namespace Client.App.Windows;

/// <summary>
/// Base of window controllers: runs the actions that messages request. Each action is wrapped in the messages "window:action:begin" and
/// ":end". A script that cuts the begin message replaces the action.
/// </summary>
abstract class BaseController : Behaviour
{
    /// <summary>The key under which an action's parameter table holds the action's name.</summary>
    public const string ACTION_SYSTEM = "controller_current_action";

    const string ActionStart = "action_";

    /// <summary>Turns an action's name into its view method's name: action_open becomes view_open or preview_open.</summary>
    static readonly Regex m_action_regex = new("action");

    /// <summary>The parameters that each action last passed to the view, by action name.</summary>
    protected readonly Dictionary<string, Hashtable> m_action_params = [];

    protected Transform m_trans = null!;

    public abstract IEnumerator action_init(Hashtable param);
    public abstract IEnumerator action_uninit(Hashtable param);
    public abstract IEnumerator action_open(Hashtable param);
    public abstract IEnumerator action_close(Hashtable param);

    /// <summary>Runs one action. The table holds its name under "action", and the message's table, if any, under "param".</summary>
    public IEnumerator action_execute(Hashtable delivered)
    {
        m_trans ??= Transform;
        var window = Name;
        var action = (string)delivered["action"]!;
        var param = delivered["param"] is Hashtable given ? new Hashtable(given) : [];
        param[ACTION_SYSTEM] = action;
        var forView = ViewParam(action);
        forView.Clear();
        if (!param.ContainsKey("module")) param["module"] = window.Replace("_uiwindow", "", StringComparison.Ordinal);
        forView["action_param"] = param;

        var isForAll = action is "action_open" or "action_close";
        if (isForAll) MsgManager.Broadcast($"window_{action}:begin", new Hashtable { ["trans"] = m_trans });
        if (!MsgManager.Broadcast($"{window}:{action}:begin", param) && Steps(action, param) is { } steps)
        {
            var routine = StartRoutine(steps);
            if (action is not ("action_init" or "action_uninit" or "action_close")) yield return routine;
        }
        if (isForAll) MsgManager.Broadcast($"window_{action}:end", new Hashtable { ["trans"] = m_trans });
        MsgManager.Broadcast($"{window}:{action}:end", param);
    }

    /// <summary>
    /// Finds and calls an action method. The name comes from scripts, so only the "action_" methods of subclasses are allowed. Returns null
    /// if there is none, as for buttons that only scripts listen to.
    /// </summary>
    IEnumerator? Steps(string action, Hashtable param)
    {
        var method = action.StartsWith(ActionStart, StringComparison.Ordinal) ? GetType().GetMethod(action, [typeof(Hashtable)]) : null;
        if (method?.ReturnType == typeof(IEnumerator) && method.DeclaringType != typeof(BaseController))
            return (IEnumerator)method.Invoke(this, BindingFlags.DoNotWrapExceptions, null, [param], null)!;
        Log.Info("app", $"{GetType().Name} has no action '{action}'");
        return null;
    }

    Hashtable ViewParam(string action)
    {
        if (m_action_params.TryGetValue(action, out var param)) return param;
        param = [];
        m_action_params[action] = param;
        return param;
    }

    // ---- calling the view; "param" is the running action's parameter table

    public void RenderView(Hashtable param) => Render(param, "view", "RenderView");

    public void PreRenderView(Hashtable param) => Render(param, "preview", "PreRenderView");

    void Render(Hashtable param, string kind, string caller)
    {
        if (ActionOf(param, caller) is { } action) RenderBase(action, m_action_regex.Replace(action, kind, 1));
    }

    /// <summary>
    /// Calls the view method on all components of the window, between a ":begin" and an ":end" message. A script that cuts
    /// the begin message replaces the call.
    /// </summary>
    public void RenderBase(string action, string view)
    {
        var window = Name;
        var param = ViewParam(action);
        if (!MsgManager.Broadcast($"{window}:{view}:begin", param)) SceneObject.Send(view, param);
        MsgManager.Broadcast($"{window}:{view}:end", param);
    }

    public void AddParam(Hashtable param, string key, object? value)
    {
        if (ActionOf(param, "AddParam") is { } action) AddParam(action, key, value);
    }

    public void AddParam(string action, string key, object? value) => ViewParam(action)[key] = value;

    public void SetParam(Hashtable param)
    {
        if (ActionOf(param, "ClearParam") is { } action) m_action_params[action] = param;
    }

    public void ClearParam(Hashtable param)
    {
        if (ActionOf(param, "ClearParam") is { } action) ViewParam(action).Clear();
    }

    /// <summary>Reads the action's name from its parameters. Scripts can change that table, so the name is checked before use.</summary>
    static string? ActionOf(Hashtable param, string caller)
    {
        var action = param[ACTION_SYSTEM] is string name && name.StartsWith(ActionStart, StringComparison.Ordinal) ? name : null;
        if (action == null) Debuger.LogError(caller + " ERROR! Do not have action.");
        return action;
    }
}
