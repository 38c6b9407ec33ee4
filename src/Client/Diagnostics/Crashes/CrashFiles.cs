using System.Globalization;
using Engine;

namespace Client.Diagnostics.Crashes;

/// <summary>The desktop's crash service: each report becomes a readable file in "crashes" in the data folder. Thread-safe.</summary>
sealed class CrashFiles : ICrashService
{
    const int MostBreadcrumbs = 200;

    readonly Lock _gate = new();
    readonly Dictionary<string, string> _keys = [];
    readonly Queue<string> _breadcrumbs = new();
    string _userId = "";
    long _lastTicks;

    public static CrashFiles Shared { get; } = new();

    public static string Folder => Path.Combine(Folders.Data, "crashes");

    public void SetUserId(string userId) => _userId = userId;

    public void SetCustomKey(string key, string value)
    {
        lock (_gate) _keys[key] = value;
    }

    public void Log(string breadcrumb)
    {
        lock (_gate)
        {
            if (_breadcrumbs.Count == MostBreadcrumbs) _breadcrumbs.Dequeue();
            _breadcrumbs.Enqueue(breadcrumb);
        }
    }

    public void LogException(Exception error) => Write("Error", $"{error.Message}\n{error.StackTrace}");

    public void LogFatal(object error) => Write("Crash", Secrets.Masked(error.ToString()));

    public void ReportUncaughtAsFatal()
    {
        IgnoreUncaught();
        AppDomain.CurrentDomain.UnhandledException += OnUncaught;
    }

    public void IgnoreUncaught() => AppDomain.CurrentDomain.UnhandledException -= OnUncaught;

    void OnUncaught(object sender, UnhandledExceptionEventArgs e) => LogFatal(e.ExceptionObject);

    void Write(string kind, string error)
    {
        if (Folders.Data == "") return;
        lock (_gate)
        {
            _lastTicks = Math.Max(DateTime.UtcNow.Ticks, _lastTicks + 1);
            var time = new DateTime(_lastTicks);
            var text = string.Create(CultureInfo.InvariantCulture, $"""
                {kind} at {time:yyyy-MM-dd HH:mm:ss} UTC
                User: {_userId}

                {error}

                Keys:
                {string.Join('\n', _keys.Select(static key => $"  {key.Key}: {key.Value}"))}

                Last breadcrumbs:
                {string.Join('\n', _breadcrumbs.Select(static line => "  " + line))}

                """);
            try
            {
                LogFolder.Write(Folder, $"{time:yyyyMMdd-HHmmss-fffffff}.txt", text);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Engine.Log.Warning("crash", $"A report can't be written to {Folder}: {e.Message}");
            }
        }
    }
}
