using System.Net;
using System.Net.Sockets;

namespace Samples;

/// <summary>Answers whatever it gets with one byte, after a while. Lives as long as the program.</summary>
static class SlowEndPoint
{
    /// <summary>Returns the port. The delay is in milliseconds.</summary>
    public static int Open(IPAddress address, int delay = 1000)
    {
        var listener = new TcpListener(address, 0);
        listener.Start();
        _ = Serve(listener, delay);
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    static async Task Serve(TcpListener listener, int delay)
    {
        while (true)
        {
            using var socket = await listener.AcceptSocketAsync().ConfigureAwait(false);
            await socket.ReceiveAsync(new byte[1024]).ConfigureAwait(false);
            await Task.Delay(delay).ConfigureAwait(false);
            await socket.SendAsync(new byte[1]).ConfigureAwait(false);
        }
    }
}
