using Client.Common;

namespace Client.Net;

/// <summary>The request layer's events. Scripts have no += operator, so each event has methods that add and remove one handler.</summary>
partial class NetSocketProtocol
{
    public delegate void ServerRestart(uint service_node_type, string server_key, long old_seq, long new_seq);

    /// <summary>Called with the names of a push's tables, each followed by ";".</summary>
    public static Callback<string>? onReceivePushData { get; set; }

    /// <summary>Called with the names of the tables that responses brought in this frame.</summary>
    public static Callback<List<string>>? onDataTableUpdates { get; set; }

    /// <summary>Called when a server answers with another sequence number than it had before.</summary>
    public static ServerRestart? onServerRestart { get; set; }

    public static void AddOnReceivePushData(Callback<string> handler) => onReceivePushData += handler;
    public static void RemoveOnReceivePushData(Callback<string> handler) => onReceivePushData -= handler;

    public static void AddOnDataTableUpdates(Callback<List<string>> handler) => onDataTableUpdates += handler;
    public static void RemoveOnDataTableUpdates(Callback<List<string>> handler) => onDataTableUpdates -= handler;

    public static void AddOnServerRestart(ServerRestart handler) => onServerRestart += handler;
    public static void RemoveOnServerRestart(ServerRestart handler) => onServerRestart -= handler;

    /// <summary>Replaces all handlers of onServerRestart.</summary>
    public static void SetOnServerRestart(ServerRestart? func) => onServerRestart = func;
}
