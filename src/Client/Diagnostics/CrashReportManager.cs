using Engine;

namespace Client.Diagnostics;

static class CrashReportManager
{
    /// Any thread may call.
    public static void AddException(Exception error) => Log.Warning("crash", $"An error was caught: {error}");
}
