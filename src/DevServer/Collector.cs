using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using DevServer.Game;
using Engine;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Protocol.Ciphers;
using Protocol.Files;

namespace DevServer;

/// <summary>
/// Takes the clients' records, reports, events and operate logs, and appends each as a line to a file of its kind. Thread-safe.
/// </summary>
public sealed class Collector : IDisposable
{
    const int LargestFile = 4 << 20;
    const string MonitorPrefix = "[PERF_TRACK]";

    readonly Lock _gate = new();
    readonly UdpClient _events;
    readonly Action<string> _log;

    /// <param name="eventPort">The UDP port on loopback; 0 takes a free one.</param>
    public Collector(string folder, int eventPort, Action<string> log)
    {
        Folder = Folders.CreatePrivate(folder);
        _log = log;
        _events = new UdpClient(new IPEndPoint(IPAddress.Loopback, eventPort));
        EventPort = ((IPEndPoint)_events.Client.LocalEndPoint!).Port;
        _ = ReceiveEvents();
    }

    public string Folder { get; }

    public int EventPort { get; }

    public void AddTo(IEndpointRouteBuilder web)
    {
        foreach (var path in (string[])["/access/cblog-main-prod", "/access/cblog-all-dev"])
            web.MapPost(path, (HttpRequest request) =>
                Take(request, "behaviour.jsonl", static batch => [.. batch.EnumerateArray().Select(Decipher)]));
        web.MapPost("/reports", (HttpRequest request) => Take(request, "reports.jsonl", TakeReport));
    }

    public void AddTo(Commands commands) => commands.Add("operate_log", (player, param) =>
    {
        var text = param.Text("content");
        var isMonitor = text.StartsWith(MonitorPrefix, StringComparison.Ordinal);
        var entries = isMonitor ? text[MonitorPrefix.Length..].Split(';') : [text];
        Append(isMonitor ? "monitor.log" : "operate.log", [.. entries.Select(entry => Stamped($"player {player.Id}: {entry}"))]);
        return new Answer();
    });

    public void Dispose() => _events.Dispose();

    /// <summary>Writes all lines of an upload, or none if it has a mistake.</summary>
    async Task<IResult> Take(HttpRequest request, string file, Func<JsonElement, string[]> read)
    {
        try
        {
            using var json = await JsonDocument.ParseAsync(request.Body).ConfigureAwait(false);
            Append(file, read(json.RootElement));
            return Results.Ok();
        }
        catch (Exception error) when (error is JsonException or FormatException or InvalidOperationException or KeyNotFoundException)
        {
            _log($"An upload to {request.Path} is refused: {error.Message}");
            return Results.BadRequest(error.Message);
        }
    }

    /// <summary>The file has all of a report. The server's log says whose game has failed, and why.</summary>
    string[] TakeReport(JsonElement report)
    {
        string Member(string name) => report.TryGetProperty(name, out var value) ? $"{value}".Split('\n')[0] : "";
        _log($"player {Member("uid")}: {Member("sdk_name")} {Member("sdk_process")} FAILED: {Member("exception")}");
        return [OnOneLine(report)];
    }

    static string Decipher(JsonElement record)
    {
        using var json = JsonDocument.Parse(CryptCompress.DecryptChecked(record.GetProperty("body").GetString() ?? ""));
        return OnOneLine(json.RootElement);
    }

    /// <summary>In valid JSON, line breaks stand only between the values.</summary>
    static string OnOneLine(JsonElement json) => json.GetRawText().Replace('\r', ' ').Replace('\n', ' ');

    /// <summary>Adds the time of arrival. Line breaks are written as "\n", so that a client can't make up lines.</summary>
    static string Stamped(string text) =>
        string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:yyyy-MM-dd HH:mm:ss} {text.ReplaceLineEndings("\\n")}");

    async Task ReceiveEvents()
    {
        while (true)
        {
            try
            {
                var datagram = await _events.ReceiveAsync().ConfigureAwait(false);
                Append("events.log", [Stamped(Encoding.UTF8.GetString(datagram.Buffer))]);
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                return;                          // stopped
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                _log($"An event is lost: {error.Message}");
            }
        }
    }

    /// <summary>
    /// A full file replaces the one before it, NAME.old, so that the folder stays small. The lines have device numbers in them, which open
    /// the players' progress.
    /// </summary>
    void Append(string name, string[] lines)
    {
        lock (_gate)
        {
            var file = new FileInfo(Path.Combine(Folder, name));
            if (file is { Exists: true, Length: > LargestFile }) WholeFile.Replace(file.FullName, file.FullName + ".old");
            Folders.AppendPrivately(file.FullName, string.Concat(lines.Select(static line => line + "\n")));
        }
    }
}
