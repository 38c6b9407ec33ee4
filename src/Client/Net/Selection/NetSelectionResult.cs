using System.Text.Json.Serialization;

namespace ZV.NetSelection;

/// <summary>An end point and its last measured latency. The default value means "no end point".</summary>
record struct NetSelectionResult
{
    /// <summary>The configuration's name for it.</summary>
    public string? m_net_name { get; set; }
    public string? m_domain { get; set; }
    public int m_port { get; set; }

    // The connect and send times in milliseconds, over all attempts of a measurement.
    public float m_socket_connect_time { get; set; }
    public float m_socket_send_time { get; set; }

    [JsonIgnore]
    public readonly float total_time => m_socket_connect_time + m_socket_send_time;

    [JsonIgnore]
    public readonly bool is_available => m_socket_connect_time > 0 && m_socket_send_time > 0;
}
