namespace Client.Net.Http;

/// <summary>A request over HTTP, and what became of it.</summary>
sealed class HttpPackage(NetReq request)
{
    public readonly int m_seq = request.m_seq_num;

    /// <summary>Whoever queues the package puts the real address here.</summary>
    public string m_url = request.ToJson();

    /// <summary>In seconds, like m_time_cost.</summary>
    public double m_time_out = request.m_time_out;
    public double m_time_cost;

    /// <summary>The server's, or 10000 when no answer came, or a DATA_ERROR.</summary>
    public int m_ret_code;
    public string? m_error;
    public bool m_is_time_out;
    public readonly List<NetReq.TableDataNode> m_data_list = [];
}
