using Client.Common;
using Engine.Devices;

namespace Client.Net.Connections;

/// <summary>Frames to and from a server over TCP. All callbacks come from Update.</summary>
sealed class TCPConnection(int id, SafeQueue<NetPacket> freeQueue) : BaseConnection(EConnType.TCP, id)
{
    const int cMaxFreePacketNum = 100;
    const int FramesInUpdate = 5;

    /// <summary>The connections that have a link.</summary>
    static readonly HashSet<TCPConnection> s_linked = [];

    readonly SafeQueue<NetPacket> m_freeQueue = freeQueue;
    readonly SafeQueue<string> m_logQueue = new();
    SocketLink? _link;                           // null after a disconnect
    bool _needsNetwork = true;                   // what the last link has shown
    Reachability m_netReachability;

    public TCPConnection(int id) : this(id, new SafeQueue<NetPacket>()) { }

    public Callback<TCPConnection>? onConnected { get; set; }
    public Callback<TCPConnection>? onDisconnected { get; set; }
    public Callback<TCPConnection, NetPacket>? onReceived { get; set; }
    public Callback<TCPConnection, string>? onLog { get; set; }

    public override bool IsConnected() => _link is { IsConnected: true };

    public bool IsConnecting() => _link is { Status: StatusCode.connecting or StatusCode.connectSuccess };

    /// <summary>False if the server is on this computer, as far as the last attempt to connect has shown.</summary>
    public bool NeedsNetwork => _link?.NeedsNetwork ?? _needsNetwork;

    public override bool Connect(string? host, int port)
    {
        if (string.IsNullOrEmpty(host) || port < 1)
        {
            Log($"can not connect Host=[{host}], Port=[{port}]");
            return false;
        }
        if (host == Host && port == Port && (IsConnecting() || IsConnected()))
        {
            Log($"Do not repeat connect， Id=[{Id}], Type=[{Type}], Host=[{host}], Port=[{port}]");
            return false;
        }
        Host = host;
        Port = port;
        Disconnect();
        Log($"Connecting to the network... Id=[{Id}], Type=[{Type}], Host=[{host}], Port=[{port}]");
        var link = new SocketLink(this);
        _link = link;
        s_linked.Add(this);
        _ = Task.Run(() => link.Run(host, port));
        return true;
    }

    public override void Disconnect()
    {
        _needsNetwork = NeedsNetwork;
        _link?.Close();
        _link = null;
        s_linked.Remove(this);
    }

    /// <summary>Closes the connections that their scripts left open. No callback is called.</summary>
    internal static void DisconnectAll()
    {
        foreach (var connection in s_linked.ToArray()) connection.Disconnect();
    }

    public override bool Send(NetPacket? packet)
    {
        if (!IsConnected()) Log($"Send failed, network not connected, Id=[{Id}]");
        else if (packet is not { DataLength: > 0 }) Log($"Send failed, data is null, Id=[{Id}]");
        else
        {
            _link!.Send(packet);
            return true;
        }
        return false;
    }

    /// <summary>Takes a packet from the pool, or creates one. Thread-safe.</summary>
    public override NetPacket NewPacket() => m_freeQueue.Pop() ?? new NetPacket();

    /// <summary>Returns a packet to the pool, where it may be reused at once. Thread-safe.</summary>
    public void Recycle(NetPacket packet)
    {
        packet.Reset();
        m_freeQueue.LimitPush(packet, cMaxFreePacketNum);
    }

    /// <summary>Queues a log line for the next Update. Thread-safe.</summary>
    public void Log(string text) => m_logQueue.Push("[NET_TRACK]: " + text);

    public override void Update()
    {
        while (m_logQueue.Pop() is { } line) onLog.CallAll(this, line);

        // Remember the link, because callbacks may disconnect or reconnect.
        var link = _link;
        var status = link?.Status ?? StatusCode.none;       // read before the frames, so that none can arrive unseen just ahead of a loss
        var frames = 0;
        for (; frames < FramesInUpdate && link == _link && link?.Receive() is { } packet; frames++)
        {
            onReceived.CallAll(this, packet);
            Recycle(packet);
        }
        if (link != _link) return;

        switch (status)
        {
            case StatusCode.disconnected when frames > 0:
                break;                           // deliver the frames received before the disconnect first
            case StatusCode.connectFailed or StatusCode.disconnected:
                Log($"m_statusCode invalid {status}");
                Disconnect();
                onDisconnected.CallAll(this);
                break;
            case StatusCode.connectSuccess:
                if (link!.AcceptConnect()) onConnected.CallAll(this);
                break;
            case StatusCode.none:
                CheckReachability();
                break;
        }
    }

    /// <summary>
    /// Disconnects when the device switches to another network, which a socket doesn't notice by itself. A server on this computer can
    /// still be reached then.
    /// </summary>
    void CheckReachability()
    {
        var old = m_netReachability;
        var now = Network.Reachability;
        m_netReachability = now;
        if (old == now || old == Reachability.None || !IsConnected() || !NeedsNetwork) return;
        Log($"internetReachability has change: old:{(int)old},new:{(int)now}");
        Disconnect();
        onDisconnected.CallAll(this);
    }
}
