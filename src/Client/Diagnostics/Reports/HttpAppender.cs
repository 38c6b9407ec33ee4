using System.Text;
using Engine;
using Engine.Web;
using log4net.Appender;
using log4net.Core;

namespace Client.Diagnostics.Reports;

/// <summary>
/// Posts the logging library's events to a collector, one after the other and in the background. It holds no thread while it waits between
/// attempts. The configuration sets its properties by name.
/// </summary>
class HttpAppender : AppenderSkeleton
{
    const string Channel = "report";
    const int ConsentPause = 100;           // milliseconds between two looks whether reports may leave

    static readonly HttpClient s_client = WebRoute.Open(TimeSpan.FromSeconds(60));
    static CancellationTokenSource? s_end;
    static int s_runningCount, s_postingCount;

    readonly NewestQueue<string> _waiting = new();          // also the lock for _isRunning
    bool _isRunning;

    /// <summary>With an empty address, events are dropped.</summary>
    public string HttpEndpoint { get; set; } = "http://localhost:30001";

    /// <summary>The attempts before an event is given up; at least one is made.</summary>
    public int ErrorMaxRetries { get; set; } = 100;

    /// <summary>The pause between attempts, in milliseconds.</summary>
    public int ErrorSleepTime { get; set; } = 100;

    /// <summary>Whether a delivered event is removed from the report cache.</summary>
    public bool UseLocalCache { get; set; }

    /// <summary>Whether any appender is waiting for a collector's answer.</summary>
    internal static bool IsPosting => Volatile.Read(ref s_postingCount) > 0;

    /// <summary>Gives up all deliveries and waits until they have ended. For the end of a run only.</summary>
    internal static void StopAll()
    {
        s_end?.Cancel();
        SpinWait.SpinUntil(static () => Volatile.Read(ref s_runningCount) == 0, TimeSpan.FromSeconds(30));
    }

    protected override void Append(LoggingEvent loggingEvent)
    {
        if (string.IsNullOrEmpty(HttpEndpoint)) return;
        lock (_waiting)
        {
            _waiting.Enqueue(RenderLoggingEvent(loggingEvent));
            if (_isRunning) return;
            _isRunning = true;
        }
        var end = LazyInitializer.EnsureInitialized(ref s_end).Token;
        Interlocked.Increment(ref s_runningCount);
        _ = Task.Run(() => SendAll(end), CancellationToken.None);
    }

    protected virtual Task<bool> EnqueueAsync(string text, CancellationToken end) => SendEvents(text, end);

    /// <summary>Returns false if the text was given up.</summary>
    protected async Task<bool> SendEvents(string text, CancellationToken end)
    {
        if (text == "") return true;
        string? refusal = null, failure = null;
        for (var attempt = 1; !end.IsCancellationRequested; attempt++)
        {
            try
            {
                refusal = await Post(text, end).ConfigureAwait(false);
                if (refusal == null && UseLocalCache) Log4NetFileManager.RemoveLine(text);
                if (refusal == null) return true;
            }
            catch (Exception e)
            {
                if (e.Message != failure && !end.IsCancellationRequested)
                {
                    failure = e.Message;
                    Log.Info(Channel, $"{HttpEndpoint} can't be reached: {failure}");
                }
            }
            if (attempt >= ErrorMaxRetries) break;
            await Task.Delay(Math.Max(0, ErrorSleepTime), end).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
        if (refusal != null && !end.IsCancellationRequested) Log.Error(Channel, $"{HttpEndpoint} has refused an event: {refusal}");
        return false;
    }

    async Task SendAll(CancellationToken end)
    {
        while (Collectors.MustWait && !end.IsCancellationRequested)
            await Task.Delay(ConsentPause, end).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        while (Next() is { } text) await EnqueueAsync(text, end).ConfigureAwait(false);
        Interlocked.Decrement(ref s_runningCount);
    }

    string? Next()
    {
        lock (_waiting)
        {
            _isRunning = _waiting.TryDequeue(out var text);
            return text;
        }
    }

    /// <summary>Returns null if the collector has taken the text, and otherwise its answer.</summary>
    async Task<string?> Post(string text, CancellationToken end)
    {
        Interlocked.Increment(ref s_postingCount);
        try
        {
            using var content = new StringContent(text, Encoding.UTF8, "application/json");
            using var answer = await s_client.PostAsync(HttpEndpoint, content, end).ConfigureAwait(false);
            Traffic.CountSent(content.Headers.ContentLength ?? 0);
            return answer.IsSuccessStatusCode
                ? null
                : $"{(int)answer.StatusCode} {await answer.Content.ReadAsStringAsync(end).ConfigureAwait(false)}";
        }
        finally
        {
            Interlocked.Decrement(ref s_postingCount);
        }
    }
}
