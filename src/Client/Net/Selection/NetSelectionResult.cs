using System.Text.Json.Serialization;

namespace ZV.NetSelection;

/// <summary>An end point, and how quick it was when it was last measured. All is none or 0 where there is no end point.</summary>
record struct NetSelectionResult
{
    /// <summary>The configuration's name for it.</summary>
    public string? m_net_name { get; set; }
    public string? m_domain { get; set; }
    public int m_port { get; set; }

    // Milliseconds, over all attempts of a pass.
    public float m_socket_connect_time { get; set; }
    public float m_socket_send_time { get; set; }

    [JsonIgnore]
    public readonly float total_time => m_socket_connect_time + m_socket_send_time;

    [JsonIgnore]
    public readonly bool is_available => m_socket_connect_time > 0 && m_socket_send_time > 0;
}
