/*
 * Tests web requests against a bare TCP server on this machine, which sends prepared text as its
 * answer, so that broken and halting answers can be made at will. Answer serves one connection on
 * another thread and returns what the client asked. The test starts it before the request, polls
 * the request with WaitFor, and sets _goOn to let the next part out.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Xunit;
using WebRequest = Engine.Web.WebRequest;

namespace Engine.Tests.Web;

public sealed class WebRequestTests : IDisposable
{
    /// <summary>
    /// Port 0 makes the system choose a free one. The real number is known once the listener has
    /// started, so Address is valid after the constructor.
    /// </summary>
    readonly TcpListener _server = new(IPAddress.Loopback, 0);
    readonly ManualResetEventSlim _goOn = new();

    public WebRequestTests() => _server.Start();

    public void Dispose()
    {
        // Comes first, so that an answer still waiting between its parts finishes at once instead
        // of after ten seconds.
        _goOn.Set();
        _server.Dispose();
    }

    string Address => $"http://{_server.LocalEndpoint}/";

    /// <summary>Answers one request with these parts, waiting for the test's signal between them. Returns the request's text.</summary>
    Task<string> Answer(params string[] parts) => Task.Run(() =>
    {
        // Closed after the last part. If the header promised more bytes than were sent, the client
        // sees the answer break off.
        using var client = _server.AcceptTcpClient();
        var stream = client.GetStream();
        var buffer = new byte[4096];
        var asked = "";
        // The blank line ends the header. A POST is read on to the closing brace of its JSON body,
        // as the body may arrive separately.
        while (!asked.Contains("\r\n\r\n") || asked.StartsWith("POST", StringComparison.Ordinal) && !asked.EndsWith('}'))
            asked += Encoding.UTF8.GetString(buffer, 0, stream.Read(buffer));
        for (var i = 0; i < parts.Length; i++)
        {
            if (i > 0) _goOn.Wait(TimeSpan.FromSeconds(10));
            stream.Write(Encoding.UTF8.GetBytes(parts[i]));
        }
        return asked;
    });

    /// <summary>Blocks the main thread until the condition holds, as the client's file readers do.</summary>
    static void WaitFor(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, TimeSpan.FromSeconds(10)));

    [Fact]
    public async Task A_slow_answer_shows_its_progress()
    {
        var asked = Answer("HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nHäl", "o you");
        using var request = WebRequest.Post(Address, "{\"a\":1}"u8.ToArray(), 0, ("Content-Type", "application/json"), ("X-Key", "7"));
        // "Häl" has four bytes in UTF-8, since "ä" takes two. Of the ten promised that makes a
        // progress of 0.4.
        WaitFor(() => request.BytesSoFar == 4);
        Assert.Equal((false, 0.4f, 200, ""), (request.IsDone, request.Progress, request.Status, request.Text));
        _goOn.Set();
        // The server hangs up right after the ninth byte, so the request may be done before this
        // count is ever seen.
        WaitFor(() => request.BytesSoFar == 9 || request.IsDone);
        WaitFor(() => request.IsDone);
        Assert.NotNull(request.Error);          // one byte is missing: the server hung up too early
        Assert.Empty(request.Bytes);
        foreach (var part in new[] { "POST / ", "Content-Type: application/json", "X-Key: 7", "{\"a\":1}" })
            Assert.Contains(part, await asked);
    }

    [Theory]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 6\r\n\r\nHällo", 200, "Hällo", true)]
    [InlineData("HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone", 404, "gone", true)]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 60\r\n\r\nHällo", 200, "", false)]
    public void Only_a_whole_answer_is_no_error(string answer, int status, string text, bool isWhole)
    {
        _ = Answer(answer);
        using var request = WebRequest.Get(Address);
        WaitFor(() => request.IsDone);
        // A 404 with its whole body is no error; the status tells. An answer cut short keeps its
        // status but gives no text.
        Assert.Equal((status, text, isWhole), (request.Status, request.Text, request.Error == null));
    }

    [Theory]
    [InlineData("127.0.0.1", "GET /file ")]
    [InlineData("localhost", "GET /file ")]
    [InlineData("elsewhere.test", "GET http://elsewhere.test:")]
    public async Task Only_what_lies_elsewhere_is_asked_for_through_the_proxy(string host, string line)
    {
        var usual = HttpClient.DefaultProxy;
        // The test's server plays the proxy as well, so both ways lead to it. The request line
        // tells them apart: a proxy is sent the full address, a server just the path.
        HttpClient.DefaultProxy = new WebProxy(Address);
        try
        {
            var asked = Answer("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
            using var request = WebRequest.Get($"http://{host}:{((IPEndPoint)_server.LocalEndpoint).Port}/file");
            Assert.StartsWith(line, await asked);
        }
        finally
        {
            // The default proxy holds for the whole process, so other tests would go through this
            // server if it stayed.
            HttpClient.DefaultProxy = usual;
        }
    }

    [Fact]
    public void It_ends_by_time_out_by_release_and_without_a_server()
    {
        // The header never ends: the empty second part waits for a signal that this test does not
        // give before it is disposed.
        _ = Answer("HTTP/1.1 200 OK\r\n", "");
        using var late = WebRequest.Get(Address, timeout: 1);
        WaitFor(() => late.IsDone);
        Assert.Equal("Request timeout", late.Error);

        _ = Answer("HTTP/1.1 200 OK\r\n", "");
        // Without "using", because the release is what is tested. A released request must still
        // become done and carry an error.
        var released = WebRequest.Get(Address);
        released.Dispose();
        WaitFor(() => released.IsDone);
        Assert.Equal("Request aborted", released.Error);

        var gone = new TcpListener(IPAddress.Loopback, 0);
        gone.Start();
        var nobody = $"http://{gone.LocalEndpoint}/";
        // Started and stopped to obtain a port on which nobody listens.
        gone.Stop();
        // No listener, a scheme other than HTTP and no address at all: Get must not throw for any
        // of them but report through Error.
        foreach (var address in new[] { nobody, "file:///etc/hostname", "no address" })
        {
            using var bad = WebRequest.Get(address);
            WaitFor(() => bad.IsDone);
            Assert.NotNull(bad.Error);
        }
    }
}
