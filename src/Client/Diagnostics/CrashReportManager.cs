using Engine;

namespace Client.Diagnostics;

static class CrashReportManager
{
    public static void Init() { }

    public static void UnInit() { }

    /// Any thread may call.
    public static void AddException(Exception error) => Log.Warning("crash", $"An error was caught: {error}");
}
