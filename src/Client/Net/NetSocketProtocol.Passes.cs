using System.Collections;
using Client.App;
using Client.Common;
using Client.Common.Timing;
using Client.Data;
using Client.Diagnostics;
using client_netio_protocol;
using Engine.Frames;
using Engine.Objects;
using Protocol.Frames;

namespace Client.Net;

/// <summary>The steps that the request layer runs each frame.</summary>
partial class NetSocketProtocol
{
    /// <summary>Sends the requests in the sending list that have not been sent yet.</summary>
    public static void SendPkg()
    {
        if (!m_netClient.IsConnected(Main)) return;
        for (var node = NetReqQueue.SendingList.First; node != null;)
        {
            var request = node.Value;
            node = node.Next;
            if (request.m_status == NetReq.Queued)
            {
                request.m_status = NetReq.Sent;
                request.m_send_time = TimerManager.AccUnixTime;
                m_netClient.Send(Main, NewFrame(request));
            }
            if (!request.m_need_response) NetReqQueue.RemoveSendRequest(request.m_seq_num);
        }
    }

    static NetPacket? NewFrame(NetReq request)
    {
        if (PackageProtocol.encode(Package.GetTemporary(request)) is not { } frame)
        {
            Debuger.LogError("加密数据包失败！！！");
            return null;
        }
        var packet = m_netClient.NewPacket(Main);
        packet?.WriteBytes(frame);
        return packet;
    }

    /// <summary>Marks the requests whose m_wait_time has passed, so that their responses can be processed.</summary>
    public static void HandleCanProcessReq()
    {
        var now = Clock.RealTime;
        foreach (var (_, request) in m_session_hash)
            if (request.m_begin_time + request.m_wait_time <= now) request.m_can_process_pkg = true;
    }

    /// <summary>Stores the tables of all received responses, finishes their requests, then announces the updated tables.</summary>
    static void HandleReceivePkg()
    {
        using var answered = PooledList<NetReq>.Rent();
        foreach (var (_, request) in m_session_hash)
            if (IsReady(request)) answered.Items.Add(request);
        if (answered.Items.Count == 0) return;

        using var tables = PooledList<string>.Rent();
        var reconnect = false;
        foreach (var request in answered.Items)
        {
            if (!IsReady(request) || !m_session_hash.ContainsKey(request.m_seq_num)) continue;      // ended by an earlier callback
            Take(request);
            reconnect |= request.m_err_code == NEED_RECONNECT_ERROR;
            var good = request.m_err_code == 0;
            if (good) StoreTables(request, tables.Items);
            else ReportError(request);
            Finish(request);
            if (good && IsDebugText) TellAnswers(request);
        }
        if (tables.Items.Count > 0) TellTables(tables.Items);
        if (!reconnect) return;
        Reconnect();
        Debuger.LogError("[NET_TRACK]: Receive NEED_RECONNECT_ERROR to reconnect");
    }

    static bool IsReady(NetReq request) => request is { m_status: NetReq.Answered, m_can_process_pkg: true };

    static void ReportError(NetReq request)
    {
        if (request.m_err_code == NEED_RESEND_HEADER_ERROR) Package.SetSendFullCommonHeader();
        if (request.m_err_code == NEED_RESEND_EXTRA_INFO_ERROR) Package.SetSendFullExtraInfo();
        Debuger.LogWarning(
            $"[NetSocketProtocol]error, command:{request.m_command}, ret code:{request.m_err_code}, refresh code:0, "
                + $"seq:{request.m_seq_num}");
    }

    static void StoreTables(NetReq request, List<string> names)
    {
        var answers = request.m_socket_response_list!;
        if (answers.Find(a => a.service_type is (int)PackageType.CLIENT__COMMAND_RSP or (int)PackageType.CLIENT__LOGIN_RSP) is { } session)
        {
            BinDatabase.ServerId = session.sid;
            BinDatabase.UserId = (int)session.uid;
        }
        foreach (var answer in answers)
        {
            foreach (var table in answer.table_dom_data)
            {
                if (IsFiltered(table.table_name, request.m_command)) BinDatabase.AddTableToRequestMap(table.table_name, request.m_command);
                StoreTable(answer, table);
                names.Add(table.table_name);
            }
        }
    }

    static bool IsFiltered(string table, string command) => BinDatabase.m_use_md5_filter
        && (!BinDatabase.m_use_md5_table_list_filter || BinDatabase.m_use_md5_table_set.Contains(table)
            || BinDatabase.m_use_md5_cmd_set.Contains(command));

    /// <summary>Stores a table. Only binary JSON tables take the response's sequence number as their version.</summary>
    static void StoreTable(ClientResponse answer, TableDomData table) => BinDatabase.AddTable(table.table_name, 0, table.dom_data,
        table.data_type == (int)DomDataType.BJSON ? answer.packet_seq : 0, answer.service_node_type, table.table_key);

    static void TellTables(List<string> names)
    {
        BinDatabase.FinishOneNetProtocol();
        onDataTableUpdates.CallAll([.. names]);
        foreach (var name in names)
        {
            var key = MsgHelper.Action("data", $"action_{name}_update");
            new Callback(() => MsgManager.Broadcast(key, new Hashtable())).CallAll(key);
        }
    }

    /// <summary>Treats one timed-out request as a dead connection: fails all open requests and reconnects.</summary>
    public static void ProcessReqTimeOut()
    {
        if (FindOverdue() is not { } overdue) return;
        var requests = TakeAll();                // requests that callbacks add from here on use the new connection
        requests.Remove(overdue);
        SetReqTimeOut(overdue);
        NetTrack.Report("all", $"[NetSocketProtocol]{overdue.m_command} request timeout, now reconnect socket, seq:{overdue.m_seq_num}",
            isFailure: true);
        NetReq.SetLastNetCost(overdue.m_time_out);
        Reconnect(requests);
        NetTrack.Report("all", "[NET_TRACK]: Request timeout to reconnect");
    }

    static NetReq? FindOverdue()
    {
        var now = Clock.RealTime;
        foreach (var (_, request) in m_session_hash)
            if (request.m_status != NetReq.Finished && request.m_begin_time + request.m_time_out < now) return request;
        return null;
    }
}
