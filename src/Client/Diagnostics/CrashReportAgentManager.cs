using System.Globalization;
using Engine;

namespace Client.Diagnostics;

/// <summary>Gives the crash reporter the log lines and keys to attach to a crash report.</summary>
static class CrashReportAgentManager
{
    const string Channel = "crash";

    public static void Init() { }

    public static void UnInit() { }

    public static void PrintLog(string format, params object[] args) =>
        Log.Info(Channel, args.Length == 0 ? format : string.Format(CultureInfo.InvariantCulture, format, args));

    /// <summary>Any thread may call.</summary>
    public static void ReportException(Exception error, string message) => Log.Error(Channel, message, error);

    public static void SetUserId(string user) => Log.Info(Channel, $"The user is {user}");

    public static void SetCustomKey(string key, string value) => Log.Info(Channel, $"{key}: {value}");

    public static void UnregisterExceptionHandler() { }
}
