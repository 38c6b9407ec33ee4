using Client.App;
using Engine;
using Engine.Frames;

namespace Client.Diagnostics.Crashes;

/// <summary>Takes caught exceptions from any thread, holds back repeats, and reports them one at a time on the main thread.</summary>
static class CrashReportManager
{
    const int MostWaiting = 6, CooldownSeconds = 30;

    static readonly Lock _exceptionLock = new();
    static readonly Queue<Exception> _listException = new();
    static readonly Dictionary<string, long> _dictCooldown = [];        // when an exception of each type was last taken

    public static void Init()
    {
        lock (_exceptionLock)
        {
            _listException.Clear();
            _dictCooldown.Clear();
        }
        Manager.Helper.GetOrAdd<CrashReportHelper>();
    }

    public static void UnInit() { }

    /// <summary>Thread-safe. The console shows every exception, also one that isn't reported.</summary>
    public static void AddException(Exception error)
    {
        Log.Warning("crash", $"An error was caught: {error}");
        lock (_exceptionLock)
        {
            var name = error.GetType().Name;
            var now = (long)Clock.RealTime;
            if (_listException.Count >= MostWaiting || !NeedReportException(error)) return;
            if (_dictCooldown.TryGetValue(name, out var last) && now < last + CooldownSeconds) return;
            _dictCooldown[name] = now;
            _listException.Enqueue(error);
        }
    }

    public static bool NeedReportException(Exception error) => !error.Message.Contains("WebConnectionStream", StringComparison.Ordinal);

    /// <summary>Reports the oldest waiting exception, if there is one.</summary>
    public static void ReportException()
    {
        Exception? error;
        lock (_exceptionLock) _listException.TryDequeue(out error);
        if (error != null) CrashReportAgentManager.ReportException(error, "catch a exception in new thread");
    }
}
