using Client.Common.Json;

namespace ZV.NetSelection;

/// <summary>Which end points there are, and which of them each region is offered.</summary>
sealed class NetSelectionConfig
{
    public readonly record struct NetDomainInfo(string domain, string port);

    public Dictionary<string, NetDomainInfo> net_group_dic { get; } = [];
    public Dictionary<string, List<string>> country_code_dic { get; } = [];

    /// <summary>Seconds between measurements.</summary>
    public int m_interval { get; } = 600;

    /// <summary>Attempts for each end point.</summary>
    public int m_req_count { get; } = 10;

    public NetSelectionConfig() { }

    public NetSelectionConfig(JSONObject json)
    {
        if (json["net_group"] is { IsTable: true } groups)
            foreach (var name in groups.keys)
                net_group_dic[name] = new NetDomainInfo(Text(groups[name]!, name, "domain"), Text(groups[name]!, name, "port"));
        if (json["country_conf"] is { IsTable: true } regions)
            foreach (var name in regions.keys)
                country_code_dic[name] = [.. regions[name]!.AsArray.Select(group => group.AsString())];
        if (json["net_refresh"] is not { IsTable: true } refresh) return;
        m_interval = refresh["interval"]?.AsInt ?? m_interval;
        m_req_count = refresh["req_count"]?.AsInt ?? m_req_count;
    }

    static string Text(JSONObject group, string name, string key) =>
        group[key]?.AsString ?? throw new FormatException($"The end point '{name}' has no '{key}' in 'net_group'");
}
