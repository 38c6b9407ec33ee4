namespace Client.Net.Http;

/// <summary>An HTTP request and its result.</summary>
sealed class HttpPackage(NetReq request)
{
    public readonly int m_seq = request.m_seq_num;

    /// <summary>Initially the request's JSON. The code that queues the package replaces it with the real URL.</summary>
    public string m_url = request.ToJson();

    /// <summary>The timeout in seconds. m_time_cost is in seconds too.</summary>
    public double m_time_out = request.m_time_out;
    public double m_time_cost;

    /// <summary>The server's return code, 10000 if no response came, or a DATA_ERROR value.</summary>
    public int m_ret_code;
    public string? m_error;
    public bool m_is_time_out;
    public readonly List<NetReq.TableDataNode> m_data_list = [];
}
