using System.Globalization;
using Engine;

namespace Client.Diagnostics;

/// <summary>Hands the crash reporter what it shows beside a crash.</summary>
static class CrashReportAgentManager
{
    const string Channel = "crash";

    public static void Init() { }

    public static void UnInit() { }

    public static void PrintLog(string format, params object[] args) =>
        Log.Info(Channel, args.Length == 0 ? format : string.Format(CultureInfo.InvariantCulture, format, args));

    public static void SetCustomKey(string key, string value) => Log.Info(Channel, $"{key}: {value}");

    public static void UnregisterExceptionHandler() { }
}
