using System.Net;
using System.Net.Sockets;
using Client.Common;
using Client.Data;
using Client.Diagnostics;
using Engine.Web;

namespace Client.Net.Older;

/// <summary>One connection of an older channel. It resolves, connects and reads on pool threads, and calls back from there.</summary>
sealed class AsynchronousSocket(string tag) : IDisposable
{
    readonly string m_tag = tag + "[AsynchronousSocket]";
    readonly CancellationTokenSource m_disposed = new();
    readonly Lock _gate = new();                // guards m_socket
    Socket? m_socket;
    SocketStatus m_socket_status;
    string m_host = "";
    int m_port;
    Action<AsynchronousSocket, byte[]>? m_message_processor;
    Action<AsynchronousSocket, SocketStatus>? m_network_event;

    /// <summary>The address that the host was resolved to.</summary>
    public string Ip { get; private set; } = "";

    /// <summary>A callback may still come just after Dispose, so each names its socket.</summary>
    public void Init(string host, int port, Action<AsynchronousSocket, byte[]> onMessage, Action<AsynchronousSocket, SocketStatus> onStatus)
    {
        m_host = host;
        m_port = port;
        m_message_processor = onMessage;
        m_network_event = onStatus;
    }

    /// <param name="tried">The host's addresses that earlier connections took. This one takes another and adds it.</param>
    public void Connect(List<string> tried)
    {
        if (m_disposed.IsCancellationRequested) return;
        NetWorkChanged(SocketStatus.Connecting);
        _ = Task.Run(async () =>
        {
            if (await Open(tried).ConfigureAwait(false) is { } socket) await Read(socket).ConfigureAwait(false);
        });
    }

    async Task<Socket?> Open(List<string> tried)
    {
        var failure = "connect exception!";
        try
        {
            var addresses = await Dns.GetHostAddressesAsync(m_host, m_disposed.Token).ConfigureAwait(false);
            failure = "dns exception!";
            var address = Choose(addresses, tried) ?? throw new IOException("can not parse host : " + m_host);
            Ip = address.ToString();
            UtilUserData.SoctetIp = Ip;
            UDPSender.sendMessageOnlyDeviceid($"{m_tag}parse address suc, ip:{Ip}");
            Socket socket;
            lock (_gate)
            {
                m_disposed.Token.ThrowIfCancellationRequested();
                socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
                m_socket = socket;
            }
            Debuger.Log($"{m_tag}BeginConnect:{Ip}");
            failure = "connect exception!";
            await socket.ConnectAsync(address, m_port, m_disposed.Token).ConfigureAwait(false);
            Debuger.Log(m_tag + "connect success!");
            UDPSender.sendMessageOnlyDeviceid($"{m_tag}connect suc, is_ipv4:{address.AddressFamily == AddressFamily.InterNetwork}");
            NetWorkChanged(SocketStatus.Connected);
            return socket;
        }
        catch (Exception error)
        {
            if (Fail(failure, error, SocketStatus.Error)) UDPSender.sendMessageOnlyDeviceid(m_tag + failure + error.Message);
            return null;
        }
    }

    /// <summary>The first usable address that wasn't tried yet; after the last one, the first again.</summary>
    internal static IPAddress? Choose(IPAddress[] addresses, List<string> tried)
    {
        var usable = Array.FindAll(addresses, static a => a.AddressFamily is AddressFamily.InterNetwork or AddressFamily.InterNetworkV6);
        if (usable.Length == 0) return null;
        lock (tried)
        {
            var next = Array.Find(usable, a => !tried.Contains(a.ToString()));
            if (next == null) tried.Clear();
            next ??= usable[0];
            tried.Add(next.ToString());
            return next;
        }
    }

    async Task Read(Socket socket)
    {
        var m_rsp_obj = new ResponseObject();
        Action<byte[]> take = frame => m_message_processor?.Invoke(this, frame);
        try
        {
            int count;
            do
            {
                count = await socket.ReceiveAsync(m_rsp_obj.m_socket_buffer, m_disposed.Token).ConfigureAwait(false);
                Traffic.CountReceived(count);
            }
            while (count > 0 && GameUtil.IsPlaying && m_rsp_obj.Process(count, take));
            NetWorkChanged(SocketStatus.Closed);
        }
        catch (Exception error)
        {
            Fail("receive callback Exception!", error, SocketStatus.Closed);
        }
    }

    /// <summary>Starts writing a frame. Frames go out in the order of the calls.</summary>
    public void send(byte[] bytes) => _ = Write(bytes);

    async Task Write(byte[] bytes)
    {
        try
        {
            if (m_socket is { } socket) Traffic.CountSent(await socket.SendAsync(bytes, m_disposed.Token).ConfigureAwait(false));
        }
        catch (Exception error)
        {
            Fail("send Exception!", error, SocketStatus.Closed);
        }
    }

    /// <summary>Returns false for the errors that disposing causes, which nobody needs to hear of.</summary>
    bool Fail(string what, Exception error, SocketStatus status)
    {
        if (m_disposed.IsCancellationRequested) return false;
        Debuger.LogWarning(m_tag + what + error.Message);
        NetWorkChanged(status);
        return true;
    }

    void NetWorkChanged(SocketStatus status)
    {
        var old = Interlocked.Exchange(ref m_socket_status, status);
        Debuger.Log($"{m_tag}NetWorkChanged status!{status}, {old}");
        if (old != status) m_network_event?.Invoke(this, status);
    }

    public void Dispose()
    {
        m_message_processor = null;
        m_network_event = null;
        m_disposed.Cancel();
        lock (_gate)
        {
            using var socket = m_socket;
            m_socket = null;
            if (socket == null) return;
            try
            {
                Debuger.Log($"{m_tag}Disconnect!{socket.Handle}");
                if (socket.Connected) socket.Shutdown(SocketShutdown.Both);
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                Debuger.LogWarning($"{m_tag}Disconnect Exception!{error.Message}");
            }
        }
    }
}
