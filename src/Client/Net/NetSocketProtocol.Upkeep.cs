using Client.App;
using Client.Diagnostics;
using Engine;
using Engine.Devices;
using Engine.Frames;
using ZV.NetSelection;

namespace Client.Net;

/// <summary>Connecting, heartbeats, and reconnecting after a lost connection.</summary>
partial class NetSocketProtocol
{
    const double cAutoReconnectInterval = 3;     // longest wait for a network before reconnecting, in seconds
    const double HeartBeatInterval = 40;

    // The connection states that are reported to scripts.
    const int Connected = 2, Lost = 3;

    static NetSocketHeartbeat? m_main_heartbeat;

    /// <summary>The heartbeat of the push channel. No server has such a channel yet.</summary>
    static NetSocketPushHeartbeat? m_push_heartbeat { get; set; }

    /// <summary>Whether the current connection has brought an answer.</summary>
    static bool s_hasAnswered;

    /// <summary>Whether connections go to the end points of NetSelectionMgr, and not to a developer's fixed one.</summary>
    internal static bool SelectsEndPoints => Const.NET_SELECTION_OPEN && (Const.IS_RELEASE || !Const.IsLocalHostDebugModel);

    public static bool IsConnected() => m_netClient.IsConnected(Main);

    /// <summary>Connects, unless there is a connection to this address. Requests that were sent on another one fail at once.</summary>
    public static void Connect(bool with_heartbeat, string? host, int port)
    {
        var isNew = ConnectMain(host, port);
        m_main_heartbeat = null;
        if (with_heartbeat) HeartBeatStart();
        if (isNew) FailAll(TakeSent(), Debuger.LogRoutineError);
    }

    public static void Connect(string? host, int port) => Connect(true, host, port);

    static bool ConnectMain(string? host, int port)
    {
        Package.SetSendFullCommonHeader();
        Package.SetSendFullExtraInfo();
        return m_netClient.Connect(Main, host, port);
    }

    /// <summary>Starts the heartbeat. The first one is sent at once if the player is logged in.</summary>
    public static void HeartBeatStart()
    {
        m_main_heartbeat = new NetSocketHeartbeat();
        m_main_heartbeat.Init(HeartBeatInterval);
        m_main_heartbeat.CheckCanSendHeartBeat();
    }

    /// <summary>
    /// Closes all connections. Open requests are kept until the next Connect, or until the first of them
    /// times out and the client reconnects.
    /// </summary>
    public static void Disconnect()
    {
        m_netClient.DisconnectAll();
        NetTrack.Report("all", "[NET_TRACK]: Call DisconnectAll() without reconnect");
    }

    /// <summary>Fails all requests and connects as soon as there is a network, which a server on this computer doesn't need.</summary>
    public static void Reconnect() => Reconnect(TakeAll());

    static void Reconnect(List<NetReq> requests)
    {
        m_netClient.DisconnectAll();
        FailAll(requests, Debuger.LogError);
        var begin = Clock.RealTime;
        m_netClient.WaitUntil(0.2, () => Network.Reachability != Reachability.None || !m_netClient.NeedsNetwork(Main)
            || Clock.RealTime - begin >= cAutoReconnectInterval, ConnectAgain, "main");
    }

    static void ConnectAgain()
    {
        // Somebody may have called Connect during the wait. Replacing that connection would lose the requests already sent on it.
        if (m_netClient.IsConnecting(Main) || m_netClient.IsConnected(Main)) return;
        if (!TrySelectBetterHostAndPort(out var host, out var port)) m_netClient.GetHostAndPort(Main, out host, out port);
        ConnectMain(host, port);
    }

    static bool TrySelectBetterHostAndPort(out string? host, out int port)
    {
        host = "";
        port = 0;
        if (!SelectsEndPoints) return false;
        NetSelectionMgr.GetNextTurn(out host, out port);
        if (string.IsNullOrEmpty(host) || port <= 0) return false;
        NetTrack.ReportChoice(host, port);
        return true;
    }

    static void OnConnected(int channel)
    {
        if (channel == Main) s_hasAnswered = false;
        TellStatus(channel, Connected);
    }

    /// <summary>An end point is good once it has answered. One that is half dead still accepts connections.</summary>
    static void KeepEndPoint()
    {
        if (s_hasAnswered) return;
        s_hasAnswered = true;
        if (!m_netClient.GetHostAndPort(Main, out var host, out var port)) return;
        NetSelectionMgr.Keep(host, port);
        Log.Info("net", $"The game server at {host}:{port} answers");
    }

    /// <summary>Tells once for a reader of the log what the many lines of the next attempts mean.</summary>
    static void TellLoss()
    {
        if (!s_hasAnswered) return;
        s_hasAnswered = false;
        m_netClient.GetHostAndPort(Main, out var host, out var port);
        Log.Warning("net", $"The connection to the game server at {host}:{port} is lost. The game goes on trying to connect. If that takes "
            + "long, see whether the server runs and this device is online.");
    }

    static void OnDisconnected(int channel)
    {
        TellStatus(channel, Lost);
        if (channel == Main) TellLoss();
        NetTrack.Report(channel, $"[NET_TRACK]: OnDisconnected({channel}), trigger reconnect");
        Reconnect();
    }

    static void TellStatus(int channel, int status)
    {
        if (channel == Main) NetStatusChangeCallback(status, m_main_heartbeat, "action_net_status_update");
        if (channel == PushChannel) NetStatusChangeCallback(status, m_push_heartbeat, "action_net_push_status_update");
    }

    static void NetStatusChangeCallback(int status, NetSocketHeartbeat? heartbeat, string action)
    {
        if (status == Connected) heartbeat?.UpdateLastSendTime(NetSocketHeartbeat.Never);
        MsgManager.BroadcastToLua(MsgHelper.Action("net", action), status.ToString());
    }
}
