using Engine;

namespace Client.Diagnostics;

static class CrashReportManager
{
    public static void Init() { }

    public static void UnInit() { }

    /// <summary>Reports a caught exception. Thread-safe.</summary>
    public static void AddException(Exception error) => Log.Warning("crash", $"An error was caught: {error}");
}
