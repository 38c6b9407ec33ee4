using Client.Common.Containers;

namespace Client.Data;

/// <summary>
/// The MD5 filter. Table digests keep unchanged tables out of the update list, and tell the server which tables the client has.
/// </summary>
partial class BinDatabase
{
    public static bool m_use_md5_filter { get; set; }

    /// <summary>When true, the filter applies only to the listed tables and commands.</summary>
    public static bool m_use_md5_table_list_filter { get; set; } = true;

    public static HashSet<string> m_use_md5_table_set { get; set; } = [];
    public static HashSet<string> m_use_md5_cmd_set { get; set; } = [];
    public static Dictionary<string, byte[]?> m_table_md5_map { get; set; } = [];

    /// <summary>The tables that each command has returned.</summary>
    public static Dictionary<string, List<string>> m_req_table_map { get; set; } = [];
    public static HashSet<string> m_cmd_based_table_set { get; set; } = [];

    static void ClearFilter()
    {
        m_table_md5_map.Clear();
        m_use_md5_table_set.Clear();
        m_use_md5_cmd_set.Clear();
        m_req_table_map.Clear();
        m_cmd_based_table_set.Clear();
    }

    /// <summary>
    /// Stores a filtered table's digest and returns whether it equals the previous one. False for tables that aren't filtered.
    /// </summary>
    static bool IsUnchanged(string table_name, byte[]? md5_hash)
    {
        var filtered = m_use_md5_filter && !m_use_md5_table_list_filter
            || m_use_md5_table_set.Contains(table_name)
            || m_cmd_based_table_set.Contains(table_name) && md5_hash is { Length: > 0 };
        if (!filtered) return false;
        var unchanged = md5_hash is { Length: > 0 } && m_table_md5_map.GetValueOrDefault(table_name).AsSpan().SequenceEqual(md5_hash);
        m_table_md5_map[table_name] = md5_hash;
        return unchanged;
    }

    public static void SetUseMd5Filter(bool use_md5_filter) => m_use_md5_filter = use_md5_filter;

    public static void SetUseMd5TableListFilter(bool use_md5_table_list_filter) => m_use_md5_table_list_filter = use_md5_table_list_filter;

    /// <summary>Adds tables to the filter. Despite the name, earlier entries are kept.</summary>
    public static void SetMd5FilterTableList(string[] table_list) => m_use_md5_table_set.UnionWith(table_list);

    public static void AddMd5FilterTable(string table_name) => m_use_md5_table_set.Add(table_name);

    /// <summary>Adds commands to the filter. Despite the name, earlier entries are kept.</summary>
    public static void SetMd5FilterCmdList(string[] cmd_list) => m_use_md5_cmd_set.UnionWith(cmd_list);

    public static void AddMd5FilterCmd(string cmd) => m_use_md5_cmd_set.Add(cmd);

    public static void AddTableToRequestMap(string table_name, string request)
    {
        var tables = m_req_table_map.GetOrCreate(request);
        if (!tables.Contains(table_name)) tables.Add(table_name);
        m_cmd_based_table_set.Add(table_name);
    }

    public static List<string>? GetTableListByRequest(string req) => m_req_table_map.GetValueOrDefault(req);

    public static byte[]? GetCachedMd5ByTableName(string table_name) => m_table_md5_map.GetValueOrDefault(table_name);
}
