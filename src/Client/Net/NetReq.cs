using Client.App;
using Client.Common;
using Client.Common.Timing;
using Client.Data;
using Client.Diagnostics.Statistics;
using client_netio_protocol;
using Protocol.Frames;

namespace Client.Net;

/// <summary>
/// One request to the game server, from creation to response. Scripts read and write most of its fields. Main thread only.
/// </summary>
sealed partial class NetReq
{
    public struct TableDataNode
    {
        public string? m_table_name;
        public byte[]? m_data;
    }

    // The values of m_status.
    public const int Queued = 0, Sent = 1, Answered = 3, Finished = 4;

    const double UsualTimeOut = 15;
    const int FirstNumber = 1001;                // numbers up to 1000 are reserved for unsolicited server messages
    const int LastNumber = 10_000_000;

    static int m_static_seq_num = FirstNumber;

    public string m_host = "None";
    public string m_command = "";

    /// <summary>The sender's own label for the request's purpose. It is not sent.</summary>
    public int m_request_type;

    // These flags are used only by scripts.
    public bool m_can_abandon;
    public bool m_abandon_other;
    public bool m_abandon_by_commond;
    public bool m_sync;

    public bool m_is_time_out;

    /// <summary>The result code: 0 is success, and 10000 means that no response came.</summary>
    public int m_err_code;
    public string? m_err_msg;

    /// <summary>Seconds from queueing to the answer.</summary>
    public double m_time_cost;
    public int m_seq_num;

    /// <summary>Real time at which it was queued.</summary>
    public double m_begin_time;

    /// <summary>The timeout in seconds, counted from m_begin_time.</summary>
    public double m_time_out = UsualTimeOut;
    public int m_refresh_type;

    /// <summary>When false, the request is fire-and-forget.</summary>
    public bool m_need_response = true;

    // Used only by scripts.
    public int m_error_attention_type;
    public int m_is_login;                       // also sent to the server, in the common header
    public object? m_err_attention_callback;
    public bool m_err_pop;
    public string? extra_info;

    public bool m_is_low_priority;

    /// <summary>A minimum duration: the response is not processed until this many seconds after m_begin_time.</summary>
    public double m_wait_time = -1;
    public int m_status;
    public bool m_can_process_pkg = true;
    public string str_bids_list = "";            // for scripts
    public Callback<NetReq>? m_suc_callback;
    public Callback<NetReq>? m_fail_callback;

    // When the request was added and sent, in Unix milliseconds on the device's clock.
    public long m_add_time;
    public long m_send_time;

    public List<TableDataNode>? m_table_data_list;   // for scripts
    public List<ClientResponse>? m_socket_response_list;
    public int m_service_type = (int)PackageType.CLIENT__COMMAND_REQ;
    public bool m_is_socket;

    string json_param = "";
    string? m_json_header_param;
    string? m_json_header_extra_param;
    object? m_local_param;
    bool isdone;

    /// <summary>Called with each finished request. Assigning it drops the other handlers; AddOnFinished keeps them.</summary>
    public static Callback<NetReq>? onFinished { get; set; }

    public static void AddOnFinished(Callback<NetReq> handler) => onFinished += handler;

    public static void RemoveOnFinished(Callback<NetReq> handler) => onFinished -= handler;

    public NetReq() { }

    public NetReq(string command, int service_type, int request_type)
    {
        Begin(command, request_type);
        m_service_type = service_type;
        m_is_socket = true;
        m_is_low_priority = NetSocketProtocol.IsLowPriorityCmd(command);
    }

    /// <summary>
    /// Derives the service type from the host, which should be one of the URLs in Const. Requests to other hosts use HTTP.
    /// </summary>
    public NetReq(string host, string command, int request_type)
    {
        Begin(command, request_type);
        m_host = host;
        PackageType? service = null;
        if (host == Const.s_server_url) service = ServiceOf(command);
        else if (host == Const.m_rank_url) service = PackageType.CLIENT__RANK_REQ;
        else if (host == Const.s_chat_url) service = PackageType.CLIENT__NEW_CHAT_REQ;
        else if (host == Const.s_static_url) service = PackageType.CLIENT__LOGIN_REQ;
        m_is_socket = service != null;
        m_service_type = (int)(service ?? PackageType.CLIENT__COMMAND_REQ);
    }

    static PackageType ServiceOf(string command) => command switch
    {
        "guide_finish" => PackageType.CLIENT__CREATE_NEW_PLAYER_REQ,
        "heart_beat" => PackageType.CLIENT__HEARTBEAT_REQ,
        "login_get" or "operate_log" when BinDatabase.UserId == 0 => PackageType.CLIENT__CREATE_NEW_PLAYER_REQ,
        "login" or "register" or "forget_passwd" or "change_passwd" or "check_account_status" => PackageType.CLIENT__ACCOUNT_REQ,
        _ => PackageType.CLIENT__COMMAND_REQ,
    };

    void Begin(string command, int request_type)
    {
        m_command = command;
        m_request_type = request_type;
        TakeNumber();
    }

    void TakeNumber()
    {
        if (++m_static_seq_num > LastNumber) m_static_seq_num = FirstNumber;
        m_seq_num = m_static_seq_num;
        m_add_time = TimerManager.AccUnixTime;
    }

    /// <summary>
    /// Makes a request that has ended ready to be sent again. Its new number keeps a late answer to the first try from counting.
    /// </summary>
    internal void Renew()
    {
        TakeNumber();
        m_status = Queued;
        isdone = false;
        m_is_time_out = false;
        m_err_code = 0;
        m_err_msg = null;
        if (m_time_out <= 0) m_time_out = UsualTimeOut;             // a full queue had set it to 0
    }

    /// <summary>
    /// Setting it to true runs the success or failure callback. If that callback resets it to false, the remaining steps are skipped.
    /// </summary>
    public bool isDone
    {
        get => isdone;
        set
        {
            isdone = value;
            if (isdone && m_err_code == 0) m_suc_callback.CallAll(this);
            if (isdone && m_err_code != 0) m_fail_callback.CallAll(this);
            if (isdone) MonitorLogManager.Instance?.RecordRequest(this);
        }
    }

    public void Finish() => onFinished.CallAll(this);

    public void AddJsonParam(string? json) => json_param = json ?? "";
    public string GetJsonParam() => json_param;
    public void SetHeaderParam(string? param) => m_json_header_param = param;
    public void SetHeaderExtraParam(string? param) => m_json_header_extra_param = param;
    public void SetLocalParam(object? param) => m_local_param = param;
    public object? GetLocalParam() => m_local_param;
}
