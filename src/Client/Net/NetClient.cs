using Client.Common;
using Client.Net.Connections;
using Engine.Frames;

namespace Client.Net;

/// <summary>Holds the connections by id, and timed or conditional callbacks that Update checks each frame. Main thread only.</summary>
sealed class NetClient
{
    public delegate bool BoolDelegate();

    /// <summary>A pending wait. Times are in unscaled seconds.</summary>
    sealed class WaitEnent
    {
        public double interval;
        public double duration;
        public double ticker;
        public BoolDelegate? condition;
        public Callback? callback;
        public string tag = "";
        public long pass;                           // the value of _pass when the wait was set
    }

    const double Forever = 2147483648;

    BaseConnection[] _connections = [];            // copy-on-write, because callbacks may remove connections during Update
    readonly List<WaitEnent> m_waitEvents = [];
    long _pass;                                     // counts the walks through m_waitEvents

    public Callback<int>? onConnected { get; set; }
    public Callback<int>? onDisconnected { get; set; }
    public Callback<int, NetPacket>? onReceived { get; set; }

    /// <summary>Returns false if the id is taken or the type is not supported. Only TCP is.</summary>
    public bool CreateConnection(EConnType type, int id)
    {
        if (type != EConnType.TCP || Get(id) != null) return false;
        var connection = new TCPConnection(id)
        {
            onConnected = OnConnected,
            onDisconnected = OnDisconnected,
            onReceived = OnReceived,
            onLog = OnLog,
        };
        _connections = [.. _connections, connection];
        return true;
    }

    BaseConnection? Get(int id)
    {
        foreach (var connection in _connections)
            if (connection.Id == id) return connection;
        return null;
    }

    public bool Connect(int id, string? host, int port) => Get(id)?.Connect(host, port) == true;
    public bool IsConnected(int id) => Get(id)?.IsConnected() == true;
    public bool IsConnecting(int id) => Get(id) is TCPConnection connection && connection.IsConnecting();
    public bool NeedsNetwork(int id) => Get(id) is not TCPConnection { NeedsNetwork: false };
    public bool Send(int id, NetPacket? packet) => Get(id)?.Send(packet) == true;
    public NetPacket? NewPacket(int id) => Get(id)?.NewPacket();
    public int GetPort(int id) => Get(id)?.Port ?? 0;

    public bool GetHostAndPort(int id, out string? host, out int port)
    {
        var connection = Get(id);
        (host, port) = connection == null ? ("", 0) : (connection.Host, connection.Port);
        return connection != null;
    }

    /// <summary>Disconnects all connections and cancels all pending waits.</summary>
    public void DisconnectAll()
    {
        foreach (var connection in _connections) connection.Disconnect();
        m_waitEvents.Clear();
    }

    public void Cleanup()
    {
        DisconnectAll();
        _connections = [];
    }

    /// <summary>Calls back once, after that many seconds.</summary>
    public void WaitTime(double seconds, Callback callback, string tag) => Wait(seconds, seconds, null, callback, tag);

    /// <summary>Calls back once when the condition becomes true. It is checked every interval seconds.</summary>
    public void WaitUntil(double interval, BoolDelegate condition, Callback callback, string tag) =>
        Wait(Math.Max(interval, 0), Forever, condition, callback, tag);

    /// <summary>Adds a wait. It replaces a pending wait with the same tag, unless the tag is empty.</summary>
    void Wait(double interval, double duration, BoolDelegate? condition, Callback callback, string tag)
    {
        var wait = string.IsNullOrEmpty(tag) ? null : m_waitEvents.Find(w => w.tag == tag);
        if (wait == null)
        {
            wait = new WaitEnent { tag = tag };
            m_waitEvents.Add(wait);
        }
        wait.interval = interval;
        wait.duration = duration;
        wait.ticker = 0;
        wait.condition = condition;
        wait.callback = callback;
        wait.pass = _pass;
    }

    public void Update()
    {
        foreach (var connection in _connections) connection.Update();
        _pass++;
        for (var i = 0; i < m_waitEvents.Count;)
        {
            // A wait that a callback has just set starts in the next frame. Otherwise one that renews
            // itself would never leave a long frame.
            var wait = m_waitEvents[i];
            if (wait.pass == _pass || !Advance(wait)) i++;
            else if (m_waitEvents.Remove(wait)) wait.callback.CallAll();        // the condition may have cancelled the wait
        }
    }

    /// <summary>Adds the frame's time to the wait, and returns whether the wait is over.</summary>
    static bool Advance(WaitEnent wait)
    {
        wait.ticker += Clock.UnscaledDelta;
        wait.duration -= Clock.UnscaledDelta;
        if (wait.ticker < wait.interval) return false;
        wait.ticker = 0;
        return wait.duration <= 0 || wait.condition?.Invoke() == true;
    }

    void OnConnected(BaseConnection connection)
    {
        Report("OnConnected", connection);
        onConnected.CallAll(connection.Id);
    }

    void OnDisconnected(BaseConnection connection)
    {
        Report("OnDisconnected", connection);
        onDisconnected.CallAll(connection.Id);
    }

    static void Report(string what, BaseConnection connection) => NetTrack.Report(connection.Id,
        $"[NET_TRACK]: NetSocketProtocol.{what}, Id=[{connection.Id}], Type=[{connection.Type}], Host=[{connection.Host}], "
            + $"Port=[{connection.Port}]");

    void OnReceived(BaseConnection connection, NetPacket packet) => onReceived.CallAll(connection.Id, packet);

    static void OnLog(BaseConnection connection, string text)
    {
        if (text != "") NetTrack.Tell(text);
    }
}
