using Client.Common;
using Client.Common.Containers;
using Client.Diagnostics;
using Client.Diagnostics.Statistics;
using Client.Script;

namespace Client.Data;

/// <summary>
/// Stores every table received from a server, by name and version, until it is read. It never parses a table. Compiled code reads through
/// Database; scripts use this class directly. Main thread only.
/// </summary>
static partial class BinDatabase
{
    static readonly Dictionary<string, List<BinTableItem>> m_table_data_map = [];       // oldest first
    static readonly Dictionary<string, long> m_table_seq_map = [];                      // per table, the lowest version not yet consumed
    static readonly Dictionary<string, uint> m_table_node_type_dict = [];               // per table, the server type that sent it last

    /// <summary>
    /// The incremental tables, of which every version must be kept. While the set is empty, all tables count as incremental.
    /// </summary>
    static readonly HashSet<string> set_inc_table = [];

    /// <summary>Scripts clear this list directly, so don't mirror it in a second collection.</summary>
    static readonly List<string> m_need_update_table_list = [];

    static long m_seq_no;                        // the last version number assigned to a table that came without one

    static event Callback? onDataTableUpdate;

    /// <summary>Called with a table's name and its newest version number.</summary>
    public static Callback<string, long>? m_set_table_seq_cbk { get; set; }

    public static void Init()
    {
        m_seq_no = 0;
        m_table_seq_map.Clear();
        m_table_data_map.Clear();
        m_table_node_type_dict.Clear();
        m_need_update_table_list.Clear();
        set_inc_table.Clear();
        onDataTableUpdate = null;
        ClearFilter();
        ClearSession();
    }

    /// <summary>Removes the callbacks. Tables and session data stay readable until the next Init.</summary>
    public static void UnInit()
    {
        onDataTableUpdate = null;
        m_set_table_seq_cbk = null;
        m_table_node_type_dict.Clear();
        set_inc_table.Clear();
        ForgetSync();
    }

    /// <summary>Stores one version of a table. If seq_no is 0, the next local version number is assigned.</summary>
    public static void AddTable(string table_name, int update_type, byte[]? bindata, long seq_no, uint service_node_type, byte[]? md5_hash)
    {
        ProfileMgr.GetInstance().RecordNetMsgInfo(ProfileMgr.e_NetMsgType_ReceivePkg, table_name, bindata?.Length ?? 0);
        if (seq_no == 0) seq_no = ++m_seq_no;
        m_table_node_type_dict[table_name] = service_node_type;

        var version = new BinTableItem { m_data_seq = seq_no * 10, m_update_type = update_type, m_data = bindata };
        var versions = m_table_data_map.GetOrCreate(table_name);
        Insert(versions, version, set_inc_table.Count == 0 || set_inc_table.Contains(table_name));
        if (!m_table_seq_map.TryGetValue(table_name, out var pending) || version.m_data_seq < pending)
            m_table_seq_map[table_name] = version.m_data_seq;
        if (versions[^1].m_data_seq == version.m_data_seq) m_set_table_seq_cbk.CallAll(table_name, version.m_data_seq);

        if (IsUnchanged(table_name, md5_hash) || m_need_update_table_list.Contains(table_name)) return;
        m_need_update_table_list.Add(table_name);
    }

    static void Insert(List<BinTableItem> versions, BinTableItem version, bool incremental)
    {
        if (incremental || versions.Count == 0)
        {
            var at = versions.Count;
            while (at > 0 && versions[at - 1].m_data_seq >= version.m_data_seq) at--;
            versions.Insert(at, version);
            return;
        }
        versions.RemoveRange(0, versions.Count - 1);
        if (versions[0].m_data_seq < version.m_data_seq) versions[0] = version;
    }

    /// <summary>Returns the oldest version of the table without removing it.</summary>
    public static BinTableItem? GetTable(string table_name)
    {
        if (m_table_data_map.TryGetValue(table_name, out var versions) && versions.Count > 0) return versions[0];
        Debuger.Log("[BinDatabase]:no data, " + table_name);
        return null;
    }

    /// <summary>Removes and returns the oldest version of the table.</summary>
    public static BinTableItem? PopTable(string table_name)
    {
        if (!m_table_data_map.TryGetValue(table_name, out var versions) || versions.Count == 0) return null;
        var oldest = versions[0];
        versions.RemoveAt(0);
        if (versions.Count > 0) m_table_seq_map[table_name] = versions[0].m_data_seq;
        else m_table_seq_map.Remove(table_name);
        return oldest;
    }

    public static BinTableItem? GetNewest(string table_name) => m_table_data_map.GetValueOrDefault(table_name)?.LastOrDefault();

    /// <summary>The table's lowest version number that has not been consumed, or 0 if there is none.</summary>
    public static long GetSeqNo(string table_name) => m_table_seq_map.GetValueOrDefault(table_name);

    /// <summary>Marks the dictionary's keys as incremental tables. Its values are ignored.</summary>
    public static void UpdateIncTableName(Dictionary<string, bool> dict) => set_inc_table.UnionWith(dict.Keys);

    /// <summary>
    /// Removes all versions of the tables last sent by this server type, and returns the tables' names. Their digests go too: with them,
    /// the server would take the tables for known, and not send them again.
    /// </summary>
    public static List<string> RemoveTableNameListByNodeType(uint service_node_type)
    {
        var names = ClearTableNameListSeqByNodeType(service_node_type);
        foreach (var name in names)
        {
            m_table_data_map.Remove(name);
            m_table_md5_map.Remove(name);
        }
        return names;
    }

    /// <summary>Marks all versions of the tables last sent by this server type as consumed, and returns the tables' names.</summary>
    public static List<string> ClearTableNameListSeqByNodeType(uint service_node_type)
    {
        var names = new List<string>();
        foreach (var (name, type) in m_table_node_type_dict)
        {
            if (type != service_node_type) continue;
            m_table_seq_map.Remove(name);
            names.Add(name);
        }
        return names;
    }

    /// <summary>The tables that have changed since scripts last cleared the list. The live list, not a copy.</summary>
    public static List<string> GetUpdateTableNameList() => m_need_update_table_list;

    public static void ClearUpdateTableNameList() => m_need_update_table_list.Clear();

    public static void AddDataTableUpdate(Callback action) => onDataTableUpdate += action;

    public static void DelDataTableUpdate(Callback action) => onDataTableUpdate -= action;

    /// <summary>Sets the callback and calls it at once for every unconsumed table. Null is ignored.</summary>
    public static void SetTableSeqCbk(Callback<string, long>? cbk)
    {
        if (cbk == null) return;
        m_set_table_seq_cbk = cbk;
        foreach (var (name, sequence) in m_table_seq_map.ToArray()) cbk.CallAll(name, sequence);
    }

    /// <summary>Notifies listeners after all tables of one response or push have been stored.</summary>
    public static void FinishOneNetProtocol()
    {
        if (LuaManager.Instance != null) onDataTableUpdate.CallAll();
    }
}
