using Client.Common;
using Client.Common.Json;
using Client.Common.Timing;
using Client.Data;
using client_netio_protocol;

namespace Client.Net;

/// <summary>The content of one network frame: an outgoing request, or the messages of a response. Main thread only.</summary>
sealed class Package
{
    /// <summary>The headers on the main connection.</summary>
    static readonly SentHeaders s_main = new();

    static Package? m_temporary_package;

    /// <summary>The last instance number that each server reported. A different number means that the server has restarted.</summary>
    public static Dictionary<string, long> m_service_seq_cache { get; } = [];

    public Package() { }

    public Package(NetReq req)
    {
        m_request = new ClientRequest();
        ParseNetReq(req);
    }

    /// <summary>Despite its name, true for a usable package.</summary>
    public bool m_is_invalid_pkg { get; set; } = true;

    public ClientRequest? m_request { get; set; }
    public List<ClientResponse>? m_response_list { get; set; }

    /// <summary>When the frame was fully received, in Unix milliseconds on the device's clock.</summary>
    public long m_receive_time { get; set; }

    /// <summary>Returns a shared package for the main connection, filled from the request. It is valid until the next call.</summary>
    public static Package GetTemporary(NetReq req)
    {
        m_temporary_package ??= new Package { m_request = new ClientRequest() };
        m_temporary_package.Fill(req, s_main);
        return m_temporary_package;
    }

    // Both are about the main connection.
    public static void SetSendFullCommonHeader() => s_main.Common.NeedsWhole = true;
    public static void SetSendFullExtraInfo() => s_main.Extra.NeedsWhole = true;

    public static void ClearRequestCaches()
    {
        s_main.Common.Clear();
        s_main.Extra.Clear();
        m_service_seq_cache.Clear();
    }

    /// <summary>Fills the package for any server. The headers are whole, because nobody knows what that server has heard before.</summary>
    public void ParseNetReq(NetReq req) => Fill(req, new SentHeaders());

    void Fill(NetReq req, SentHeaders sent)
    {
        var request = m_request!;
        var init = req.m_command == "init";
        request.seq = (uint)req.m_seq_num;
        request.time = (uint)TimerManager.GameTime;
        request.uid = init ? 0 : (uint)BinDatabase.UserId;
        request.login_time = UtilUserData.LoginTime;
        request.did = Util.GetDeviceId();
        request.ip = UtilUserData.ip;

        var whole = init || req.m_command == "login_get" || request.uid != sent.UserId || request.uid == 0;
        sent.UserId = request.uid;
        if (init) sent.Extra.SkipVersion();    // servers expect this gap in the version numbers

        request.extra_info = sent.Extra.Next(new JSONObject(UtilUserData.ExtraInfo), whole, out var inc_flag, out var version);
        request.extra_info_inc_flag = inc_flag;
        request.extra_info_version = version;
        request.common_header = sent.Common.Next(req.ToCommonHeaderJson(), whole, out inc_flag, out version);
        request.common_header_inc_flag = inc_flag;
        request.common_header_version = version;
        ParseRequestData(req, request.request_list);

        sent.Common.NeedsWhole = init;
        sent.Extra.NeedsWhole = init;
    }

    static void ParseRequestData(NetReq req, List<RequestData> list)
    {
        if (list.Count == 0) list.Add(new RequestData());
        var data = list[0];
        data.service_type = req.m_service_type;
        data.seq = (uint)req.m_seq_num;
        data.header = req.ToHeaderJson();
        data.cmd = req.m_command;
        data.request = req.ToRequestJson();
        if (BinDatabase.m_use_md5_filter) req.ToTableInfoList(data.table_info_list);
        else data.table_info_list.Clear();
    }
}
