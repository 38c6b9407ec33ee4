/*
 * Serves published asset files over HTTP and can spoil the answers on purpose. Answer passes
 * foreign requests on, and for the others registers the request, asks for a matching fault, opens
 * the file, and hands over to Send or Refuse. The log and the list of running requests share one
 * lock, since requests overlap. A request counts as running from Begin until the first End, which
 * comes before the last bytes go out if the answer is complete.
 */
using DevServer.Game;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Protocol.Files;

namespace DevServer.Assets;

/// <summary>
/// Answers requests below /assets_ENV/ and /backup_ENV/ with the published files, logs them, and injects the faults that match them.
/// </summary>
sealed class AssetFiles(FaultList faults)
{
    const int KeptRequests = 10_000;
    const int ChunkSize = 64 << 10;

    readonly Lock _gate = new();
    readonly Queue<AssetRequest> _log = [];
    readonly List<AssetRequest> _running = [];

    /// <summary>Varies the changed byte: the client's console folds identical error lines into one.</summary>
    uint _flips;

    /// <summary>Null until the server knows its port, and with it the folder.</summary>
    public string? Folder { get; set; }

    public Action<string>? Log { get; set; }

    public AssetRequest[] Requests
    {
        // Copies under the lock, so the caller can walk the array while new requests arrive.
        get
        {
            lock (_gate) return [.. _log];
        }
    }

    public async Task Answer(HttpContext context, RequestDelegate next)
    {
        // The raw target is decoded here, exactly once: asset names are full of "%".
        var target = context.Features.GetRequiredFeature<IHttpRequestFeature>().RawTarget;
        var path = Uri.UnescapeDataString(target.Split('?')[0]).Split('/');
        // "/assets_x/pkg/a/b.c" splits into "", "assets_x" and the names "pkg", "a", "b.c". The
        // first entry is empty because of the leading slash.
        if (!HttpMethods.IsGet(context.Request.Method) || path is not ["", var root, .. var names]
            || root.Split('_') is not ["assets" or "backup", _, ..])
        {
            await next(context).ConfigureAwait(false);
            return;
        }
        var request = Begin(root.StartsWith("backup", StringComparison.Ordinal), names);
        try
        {
            // Asked before the file is opened, so a fault can be taken for a missing file too;
            // unless its kind is "status", the answer is then still 404.
            var fault = faults.Take(fault => fault.Spoils(request.ToString()));
            await using var file = Open(names);
            if (file != null && fault?.Kind != "status")
            {
                await Send(context, file, fault, request).ConfigureAwait(false);
            }
            else
            {
                var status = fault?.Kind == "status" ? (int)fault.Number : StatusCodes.Status404NotFound;
                await Refuse(context.Response, status, request).ConfigureAwait(false);
            }
        }
        finally
        {
            // Covers exceptions, hang-ups and stalls. After an earlier End it finds nothing to
            // remove.
            End(request);
        }
    }

    FileStream? Open(string[] names)
    {
        // Path.Combine would drop the folder in front of a rooted name.
        if (Folder == null || !Array.TrueForAll(names, name => FileNames.IsPlain(name) && !Path.IsPathRooted(name))) return null;
        try
        {
            // Sharing for deletion lets a file be removed or replaced while it is being sent.
            return new FileStream(Path.Combine([Folder, .. names]), FileMode.Open, FileAccess.Read,
                FileShare.Read | FileShare.Delete, bufferSize: 0);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    Task Refuse(HttpResponse response, int status, AssetRequest request)
    {
        Log?.Invoke($"the request for the asset {request} FAILED with status {status}");
        var page = $"<html><body><h1>{status}</h1></body></html>";
        response.StatusCode = status;
        response.ContentType = "text/html";
        // Counts characters, which equals the bytes because the page is pure ASCII.
        response.ContentLength = page.Length;
        // Ends before the write, so a client that retries at once isn't counted beside its own
        // refused request.
        End(request);
        return response.WriteAsync(page);
    }

    async Task Send(HttpContext context, FileStream file, Fault? fault, AssetRequest request)
    {
        var response = context.Response;
        var hungUp = context.RequestAborted;
        var kind = fault?.Kind;
        response.ContentType = "application/octet-stream";
        if (kind != "nolength") response.ContentLength = file.Length;
        // "cut" and "stall" declare the full length but send half: 500 of 1001 bytes.
        long half = file.Length / 2, length = kind is "cut" or "stall" ? half : file.Length;
        // For "slow", Number is in bytes per second: 50,000 gives chunks of 5,000 bytes, each
        // after a pause of 0.1 seconds.
        var chunk = new byte[kind == "slow" ? Math.Clamp((int)fault!.Number / 10, 1, ChunkSize) : ChunkSize];
        for (long sent = 0; sent < length && !hungUp.IsCancellationRequested;)
        {
            var count = (int)Math.Min(chunk.Length, length - sent);
            file.ReadExactly(chunk, 0, count);
            if (kind == "flip" && half >= sent && half < sent + count)
                chunk[half - sent] ^= (byte)(1 + Interlocked.Increment(ref _flips) % 255);
            if (kind == "slow")
            {
                var pause = TimeSpan.FromSeconds(count / fault!.Number);
                // A hang-up ends the pause without an exception.
                await Task.Delay(pause, hungUp).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            }
            sent += count;
            request.BytesSent = sent;
            // The client may have its answer, and ask again, before the last write returns.
            if (sent == length && kind != "stall") End(request);
            await response.Body.WriteAsync(chunk.AsMemory(0, count)).ConfigureAwait(false);
        }
        if (kind is not ("cut" or "stall")) return;
        // When a response ends short of its declared length, the web server closes the connection.
        await response.Body.FlushAsync().ConfigureAwait(false);
        // Holds the connection open until the client gives up; the request stays among the running
        // ones meanwhile.
        if (kind == "stall") await Task.Delay(Timeout.Infinite, hungUp).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
    }

    AssetRequest Begin(bool isBackup, string[] names)
    {
        var (package, name) = names switch
        {
            ["file", var folder, var file] => (folder, FileNames.Installed(file)),
            ["pkg", var folder, var file] => (folder, Path.GetFileNameWithoutExtension(file)),
            _ => ("", string.Join('/', names)),
        };
        lock (_gate)
        {
            // Numbers the request among those running for the same asset: with two under way, it
            // gets 3. Main and backup requests count together.
            var request = new AssetRequest(isBackup, package, name,
                1 + _running.Count(other => other.Package == package && other.Name == name));
            if (_log.Count == KeptRequests) _log.Dequeue();
            _log.Enqueue(request);
            _running.Add(request);
            return request;
        }
    }

    void End(AssetRequest request)
    {
        // Compares by reference, so that other requests for the same asset stay.
        lock (_gate) _running.RemoveAll(other => ReferenceEquals(other, request));
    }
}
