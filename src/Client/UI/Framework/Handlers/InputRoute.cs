using System.Collections;
using System.Numerics;
using System.Text;
using Client.App;
using Client.Common;
using Client.Diagnostics;
using Client.Diagnostics.Crashes;
using Client.UI.Framework.Views;
using Engine.Objects;

namespace Client.UI.Framework.Handlers;

/// <summary>
/// Turns an input on a control into a message for the window or scene that owns the control. There is one route for each
/// kind of handler. Main thread only.
/// </summary>
sealed class InputRoute(string actionPrefix)
{
    public const string SceneEnding = "_scene";

    public static readonly InputRoute Click = new("action_") { AcceptsPlugin = true, ScenesAreScripts = true, ReadsForms = true };
    public static readonly InputRoute Press = new("action_press_");
    public static readonly InputRoute KitClick = new("action_") { ScenesAreScripts = true, ReadsForms = true };
    public static readonly InputRoute KitPress = new("action_press_") { ReadsForms = true, ReportsDoubleKeys = true };
    public static readonly InputRoute KitDrag = new("action_drag_") { ReadsForms = true, ReportsDoubleKeys = true, IsLogged = false };

    static readonly StringBuilder m_trans_path_name = new(), s_key = new();

    /// <summary>Whether a UIMsgPlugin on the way counts as the owner.</summary>
    bool AcceptsPlugin { get; init; }

    bool ScenesAreScripts { get; init; }
    bool ReadsForms { get; init; }
    bool ReportsDoubleKeys { get; init; }
    bool IsLogged { get; init; } = true;

    /// <summary>Walks up from the control to its owner. Logs an error and returns false if there is none.</summary>
    public bool TryAddress(Transform control, out InputMessage message, Vector2? delta = null)
    {
        var table = new Hashtable { ["button"] = control };
        if (delta is not null) table["delta"] = delta;

        for (var at = control; at is not null; at = at.Parent)
        {
            if (ReadsForms && at.Get<Form>() is not null) AddFormValues(at, table);
            var plugin = AcceptsPlugin ? at.Get<UIMsgPlugin>() : null;
            var ending = plugin is null ? OwnerEnding(at.Name) : null;
            if (plugin is null && ending is null) continue;

            if (IsLogged && Const.INIT_REQUEST_OVER) LogPath(at, control);
            s_key.Clear().Append(plugin is null ? at.Name : plugin.mPluginName);
            if (ending is not null) s_key.Replace(ending, null);
            var isForScript = plugin is not null || at.Get<ViewBaseLua>() is not null || (ScenesAreScripts && ending == SceneEnding);
            var key = s_key.Append(':').Append(actionPrefix).Append(control.Name).ToString();
            message = new InputMessage(key, table, isForScript, plugin is not null);
            return true;
        }
        Debuger.LogError("uiwindow not exist!");
        message = default;
        return false;
    }

    static string? OwnerEnding(string name)
    {
        if (name.EndsWith(ZVUIManager.WINDOW_END, StringComparison.Ordinal)) return ZVUIManager.WINDOW_END;
        return name.EndsWith(SceneEnding, StringComparison.Ordinal) ? SceneEnding : null;
    }

    void AddFormValues(Transform form, Hashtable table)
    {
        foreach (var field in new Each<FormParam>(form, Reach.All))
        {
            if (ReportsDoubleKeys && table.ContainsKey(field.ParamKey)) Debuger.LogError("[FormParam exist].");
            table[field.ParamKey] = field.ParamValue;
            Debuger.LogRoutineWarning(field.ParamKey + ", " + field.ParamValue);
        }
    }

    static void LogPath(Transform owner, Transform control)
    {
        m_trans_path_name.Clear();
        for (var at = control; !ReferenceEquals(at, owner); at = at.Parent!) m_trans_path_name.Insert(0, at.Name).Insert(0, '/');
        var line = m_trans_path_name.Insert(0, owner.Name).Insert(0, "click_button:").ToString();
        LogManager.CBLog(CB_LOG_TYPE.OTHER, line, null, immediate: false, only_did: false);
        CrashReportAgentManager.PrintLog(line);
    }
}
