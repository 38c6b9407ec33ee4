using System.Text;
using Engine.Routines;

namespace Engine.Web;

/// <summary>
/// An HTTP request that starts when it is created. It runs on background threads, so it progresses even while the main thread blocks. A
/// routine can yield it to wait. Readable from any thread.
/// </summary>
public sealed class WebRequest : IRequest, IDisposable
{
    /// <summary>In bytes. Answers are kept in memory, and a server could send without end.</summary>
    const int LongestAnswer = 256 << 20;

    static readonly HttpClient s_client = WebRoute.Open(Timeout.InfiniteTimeSpan);

    static int s_open;

    readonly CancellationTokenSource _end = new();
    byte[] _bytes = [];
    long _received, _length;
    int _status;
    string? _error;
    volatile bool _isDone, _isReleased;

    WebRequest(HttpRequestMessage message, int timeout)
    {
        if (timeout > 0) _end.CancelAfter(TimeSpan.FromSeconds(timeout));
        Interlocked.Increment(ref s_open);
        _ = Task.Run(() => Run(message));
    }

    /// <summary>Whether any request of this process is still waiting for its answer.</summary>
    public static bool AnyIsOpen => Volatile.Read(ref s_open) > 0;

    /// <summary>Starts a GET. The timeout is in seconds and covers the whole response; 0 means no timeout.</summary>
    public static WebRequest Get(string address, int timeout = 0) => new(Message(HttpMethod.Get, address), timeout);

    public static WebRequest Delete(string address, int timeout = 0) => new(Message(HttpMethod.Delete, address), timeout);

    public static WebRequest Post(string address, byte[] body, int timeout = 0, params ReadOnlySpan<(string Name, string Value)> headers)
    {
        var message = Message(HttpMethod.Post, address);
        message.Content = new ByteArrayContent(body);
        foreach (var (name, value) in headers)
            if (!message.Headers.TryAddWithoutValidation(name, value)) message.Content.Headers.TryAddWithoutValidation(name, value);
        return new WebRequest(message, timeout);
    }

    public bool IsDone => _isDone;

    /// <summary>Whether a complete response with a status of 2xx has arrived.</summary>
    public bool IsSuccess => _isDone && _error == null && Status is >= 200 and < 300;

    /// <summary>Why no complete response arrived. Null if one did, whatever its status code.</summary>
    public string? Error => _isDone ? _error : null;

    /// <summary>The HTTP status code, or 0 if there is no response.</summary>
    public int Status => Volatile.Read(ref _status);

    /// <summary>The response body. Empty until it is complete.</summary>
    public byte[] Bytes => _isDone ? _bytes : [];

    public string Text => Encoding.UTF8.GetString(Bytes);

    public long BytesSoFar => Interlocked.Read(ref _received);

    /// <summary>Progress from 0 to 1. It stays 0 until the end if the server sends no content length.</summary>
    public float Progress
    {
        get
        {
            if (_isDone) return 1;
            var length = Interlocked.Read(ref _length);
            return length > 0 ? Math.Min(1, (float)BytesSoFar / length) : 0;
        }
    }

    /// <summary>Aborts the request if it is still running.</summary>
    public void Dispose()
    {
        _isReleased = true;
        _end.Cancel();
    }

    static HttpRequestMessage Message(HttpMethod method, string address) =>
        new(method, Uri.TryCreate(address, UriKind.Absolute, out var uri) ? uri : null);

    async Task Run(HttpRequestMessage message)
    {
        try
        {
            using (message) _bytes = await Fetch(message).ConfigureAwait(false);
        }
        catch (OperationCanceledException)
        {
            _error = _isReleased ? "Request aborted" : "Request timeout";
        }
        catch (Exception e)
        {
            _error = e.InnerException is { } inner ? $"{e.Message} {inner.Message}" : e.Message;
        }
        _isDone = true;
        Interlocked.Decrement(ref s_open);
    }

    async Task<byte[]> Fetch(HttpRequestMessage message)
    {
        if (message.RequestUri is not { Scheme: "http" or "https" }) throw new NotSupportedException("The address isn't one of HTTP");
        using var answer = await s_client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, _end.Token).ConfigureAwait(false);
        Traffic.CountSent(message.Content?.Headers.ContentLength ?? 0);
        Volatile.Write(ref _status, (int)answer.StatusCode);
        Interlocked.Exchange(ref _length, answer.Content.Headers.ContentLength ?? 0);
        await using var body = await answer.Content.ReadAsStreamAsync(_end.Token).ConfigureAwait(false);
        using var whole = new MemoryStream();
        var part = new byte[16 * 1024];
        int count;
        while ((count = await body.ReadAsync(part, _end.Token).ConfigureAwait(false)) > 0)
        {
            if (whole.Length + count > LongestAnswer)
                throw new InvalidDataException($"The answer is refused: it has more than {LongestAnswer} bytes");
            whole.Write(part, 0, count);
            Interlocked.Add(ref _received, count);
            Traffic.CountReceived(count);
        }
        return whole.ToArray();
    }
}
