using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;
using Engine.Devices;
using Engine.Web;

namespace Client.Net.Connections;

/// <summary>
/// One socket's life, from DNS lookup to close. It runs on background tasks, and the main thread polls its status and receive queue. Each
/// connect creates a new link, so data from an old socket can never arrive on a new one.
/// </summary>
sealed class SocketLink(TCPConnection owner)
{
    const int cMaxBufferSize = 65536;
    const int MostReceived = 64;                 // queued frames; when full, reading pauses

    readonly Lock _gate = new();                 // guards _socket and _closed
    Socket? _socket;
    bool _closed;

    readonly Channel<NetPacket> _sending = Channel.CreateUnbounded<NetPacket>();
    readonly Channel<NetPacket> _received = Channel.CreateBounded<NetPacket>(MostReceived);
    volatile StatusCode _status = StatusCode.connecting;
    volatile bool m_running;
    volatile IPAddress? _address;                // the one that was tried last

    public StatusCode Status => _status;

    public bool IsConnected => m_running;

    /// <summary>False if the address that was tried last is one of this computer's own, as long as it has it.</summary>
    public bool NeedsNetwork => _address is not { } address || !Network.IsOwn(address);

    /// <summary>The next received frame, or null. Called by the main thread.</summary>
    public NetPacket? Receive() => _received.Reader.TryRead(out var packet) ? packet : null;

    /// <summary>Acknowledges a successful connect. Returns false if the socket has been lost meanwhile.</summary>
    public bool AcceptConnect() =>
        Interlocked.CompareExchange(ref _status, StatusCode.none, StatusCode.connectSuccess) == StatusCode.connectSuccess;

    public void Send(NetPacket packet) => _sending.Writer.TryWrite(packet);

    public void Close()
    {
        m_running = false;
        _sending.Writer.TryComplete();
        _received.Writer.TryComplete();
        lock (_gate)
        {
            _closed = true;
            _socket?.Dispose();
        }
    }

    public async Task Run(string host, int port)
    {
        try
        {
            if (!await Connect(host, port).ConfigureAwait(false))
            {
                _status = StatusCode.connectFailed;
                return;
            }
            m_running = true;
            _status = StatusCode.connectSuccess;
            _ = SendAll(_socket!);
            await ReceiveAll(_socket!).ConfigureAwait(false);
        }
        catch (Exception error)
        {
            Log($"Socket[{owner.Id}] recv data error : {error.Message}");
        }
        Close();
        _status = StatusCode.disconnected;
    }

    async Task<bool> Connect(string host, int port)
    {
        IPAddress[] addresses;
        try
        {
            addresses = await Dns.GetHostAddressesAsync(host).ConfigureAwait(false);
        }
        catch (Exception error) when (error is SocketException or ArgumentException)
        {
            Log($"parse DNS failed, error={error.Message}");
            return false;
        }
        Log($"parse DNS success, number={addresses.Length}");
        foreach (var address in addresses)
            if (address.AddressFamily is AddressFamily.InterNetwork or AddressFamily.InterNetworkV6
                && await Connect(address, port).ConfigureAwait(false))
                return true;
        return false;
    }

    /// <summary>Tries one address. Returns false on failure, so that the caller can try the host's next address.</summary>
    async Task<bool> Connect(IPAddress address, int port)
    {
        Log($"Create socket[{owner.Id}] by address={address}, port={port} ");
        _address = address;
        if (NewSocket(address.AddressFamily) is not { } socket) return false;
        try
        {
            using var timeOut = new CancellationTokenSource(owner.ConnectTimeOut);
            await socket.ConnectAsync(address, port, timeOut.Token).ConfigureAwait(false);
            Log($"Socket[{owner.Id}] WaitOne() return True");
            Log($"Socket[{owner.Id}].Connected=True");
            return true;
        }
        catch (OperationCanceledException)
        {
            Log($"Socket[{owner.Id}] WaitOne() return False");
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            Log($"Socket[{owner.Id}] connect Error : {error.Message}");
        }
        socket.Dispose();
        Log($"Socket[{owner.Id}].Connected=False");
        return false;
    }

    Socket? NewSocket(AddressFamily family)
    {
        try
        {
            var socket = new Socket(family, SocketType.Stream, ProtocolType.Tcp)
            {
                NoDelay = true,
                LingerState = new LingerOption(false, 0),
                ReceiveBufferSize = owner.ReceiveBufferSize,
                SendBufferSize = owner.SendBufferSize,
                ReceiveTimeout = owner.ReceiveTimeout,
                SendTimeout = owner.SendTimeout,
            };
            lock (_gate)
            {
                _socket = socket;
                if (!_closed) return socket;
            }
            socket.Dispose();
        }
        catch (SocketException error)
        {
            Log($"Id=[{owner.Id}] config socket error : {error.Message}");
        }
        return null;
    }

    /// <summary>Splits the incoming stream into frames until it ends.</summary>
    async Task ReceiveAll(Socket socket)
    {
        var data = new byte[cMaxBufferSize];
        var packet = owner.NewPacket();
        while (true)
        {
            // Read the rest of a long frame straight into its packet. Short data goes through the shared buffer, many frames at a time.
            var direct = packet.Missing.Length >= data.Length / 2;
            var count = await socket.ReceiveAsync(direct ? packet.Missing : data).ConfigureAwait(false);
            if (count == 0)
            {
                Log($"Server disconnected, Id=[{owner.Id}]");
                return;
            }
            Traffic.CountReceived(count);
            if (direct) packet.Filled(count);
            for (var at = direct ? count : 0; ;)
            {
                if (packet.IsRecvComplete())
                {
                    await _received.Writer.WriteAsync(packet).ConfigureAwait(false);
                    packet = owner.NewPacket();
                }
                if (at == count) break;
                if (!packet.Recv(data, at, count - at, out var written))
                {
                    Log($"Recv packet failed, Id=[{owner.Id}]");
                    return;
                }
                at += written;
            }
        }
    }

    async Task SendAll(Socket socket)
    {
        try
        {
            await foreach (var packet in _sending.Reader.ReadAllAsync().ConfigureAwait(false))
            {
                for (var sent = 0; sent < packet.DataLength;)
                    sent += await socket.SendAsync(packet.DataBuffer.AsMemory(sent, packet.DataLength - sent)).ConfigureAwait(false);
                Traffic.CountSent(packet.DataLength);
                owner.Recycle(packet);
            }
        }
        catch (Exception error)
        {
            Log($"Socket[{owner.Id}] send data error : {error.Message}");
            Close();                             // also stops the receive loop
        }
    }

    /// <summary>Logs through the owner, unless the link is already closed.</summary>
    void Log(string text)
    {
        if (!_closed) owner.Log(text);
    }
}
