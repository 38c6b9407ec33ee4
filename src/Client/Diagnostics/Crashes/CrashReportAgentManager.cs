using System.Diagnostics;
using System.Globalization;
using Client.App;
using Client.Common;
using Client.Common.Timing;
using Client.Script;
using Engine;
using Engine.Devices;

namespace Client.Diagnostics.Crashes;

/// <summary>
/// Hands exception reports, breadcrumbs and keys to the agents of all crash services, without the secrets in them. A call from another
/// thread takes effect in the next frame.
/// </summary>
static class CrashReportAgentManager
{
    static readonly List<ReportAgent> _reportAgentList = [];

    /// <summary>Gives the scripts' current stack.</summary>
    internal static Func<string?>? LuaStacktrace;

    /// <summary>Called whenever GetLuaException builds an exception.</summary>
    public static Action? ReportExceptionCallback;

    public static void Init() => LuaStacktrace = LuaManager.GetDebugTraceback;

    /// <summary>The agents stay, but the callback belongs to the scripts that are being closed.</summary>
    public static void UnInit() => ReportExceptionCallback = null;

    /// <summary>Creates the agents, once in a process.</summary>
    internal static void InitWithInfo(List<ReportAgentInitInfo> infos)
    {
        if (_reportAgentList.Count > 0) return;
        foreach (var info in infos)
        {
            if (info.AgentType != ReportAgentType.FirebaseCrashlytics)
                throw new NotSupportedException($"ReportAgentType {info.AgentType} is not support");
            var agent = new FirebaseReportAgent(CrashFiles.Shared);
            agent.InitWithInfo(info);
            _reportAgentList.Add(agent);
        }
        SetCustomKey("Environment", UrlReplaceModel.BACKSTAGE_SELECT.ToString());
        SetCustomKey("Is Release", Const.IS_RELEASE ? "1" : "0");
        SetCustomKey("Init Time",
            string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:MM/dd/yyyy HH:mm:ss} {TimeZoneInfo.Local.DisplayName}"));
        SetCustomKey("Build Version", Host.Version);
        SetCustomKey("Unique Id", Util.GetDeviceId());
        SetCustomKey("System Language", DeviceFacts.Language);
        SetCustomKey("Build Time", Util.SecToYMDHMS(Const.BUILD_VERSION_TIME));
        SetCustomKey("Support ASTC", DeviceFacts.ReadsAstc ? "1" : "0");
    }

    public static void SetCustomKey(string? key, string? value) =>
        ToAgents(agent => agent.SetCustomKey(Secrets.Masked(key), Secrets.Masked(key, value)));

    public static void SetUserId(string? userId) => ToAgents(agent => agent.SetUserId(Secrets.Masked(userId)));

    public static void UnregisterExceptionHandler() => ToAgents(static agent => agent.UnregisterExceptionHandler());

    /// <summary>
    /// Leaves a breadcrumb: a line that later reports carry. Without arguments the format is taken as it is, and also if they don't fit it.
    /// </summary>
    public static void PrintLog(string? format, params object?[] args)
    {
        var line = Secrets.Masked(args.Length == 0 ? format : Fill(format ?? "", args));
        ToAgents(agent => agent.PrintLog(line));
    }

    static string Fill(string format, object?[] args)
    {
        try
        {
            return string.Format(CultureInfo.InvariantCulture, format, args);
        }
        catch (FormatException)             // a stray brace, or too few arguments
        {
            return format;
        }
    }

    /// <param name="message">The report's title.</param>
    public static void ReportException(Exception error, string? message)
    {
        var masked = new CustomException(Secrets.Masked(error.Message), Secrets.Masked(error.StackTrace));
        ToAgents(agent => agent.ReportException(masked, Secrets.Masked(message)));
    }

    /// <summary>Without a stack trace, the caller's is taken.</summary>
    public static void ReportException(string? name, string? message, string? stackTrace)
    {
        stackTrace ??= new StackTrace(1, fNeedFileInfo: true).ToString();
        ToAgents(agent => agent.ReportException(Secrets.Masked(name), Secrets.Masked(message), Secrets.Masked(stackTrace)));
    }

    /// <summary>Logs and reports an exception that compiled code has caught. A report alone would leave no trace on the console.</summary>
    internal static void LogAndReport(Exception error, string message)
    {
        Log.Error("crash", message, error);
        ReportException(error, message);
    }

    /// <summary>Turns the text of a script error into an exception for ReportException.</summary>
    public static Exception GetLuaException(string? text)
    {
        ReportExceptionCallback.CallAll();
        return CustomException.OfScript(text ?? "");
    }

    static void ToAgents(Action<ReportAgent> call)
    {
        if (Host.IsMainThread) _reportAgentList.ForEach(call);
        else Loom.QueueOnMainThread(() => _reportAgentList.ForEach(call));
    }
}
