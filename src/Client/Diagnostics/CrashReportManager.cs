using Engine;

namespace Client.Diagnostics;

static class CrashReportManager
{
    public static void Init() { }

    public static void UnInit() { }

    /// <summary>Any thread may call.</summary>
    public static void AddException(Exception error) => Log.Warning("crash", $"An error was caught: {error}");
}
