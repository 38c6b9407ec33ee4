using Client.Common;
using Client.Diagnostics;
using Client.Script;

namespace Client.Data;

/// <summary>
/// Keeps every table that comes from a server, by name and version, until somebody reads it. Never looks into one.
/// Compiled code reads through Database, scripts read here. Main thread only.
/// </summary>
static partial class BinDatabase
{
    static readonly Dictionary<string, List<BinTableItem>> m_table_data_map = [];       // oldest first
    static readonly Dictionary<string, long> m_table_seq_map = [];                      // the lowest version that nobody has consumed
    static readonly Dictionary<string, uint> m_table_node_type_dict = [];               // the kind of server that sent the table last

    /// <summary>Tables of which every version counts. While empty, that is each of them.</summary>
    static readonly HashSet<string> set_inc_table = [];

    /// <summary>Scripts empty this list themselves, so nothing may be kept beside it.</summary>
    static readonly List<string> m_need_update_table_list = [];

    static long m_seq_no;                        // the last version given to a table that came without

    static event Callback? onDataTableUpdate;

    /// <summary>Gets a table's name and its newest version.</summary>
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

    /// <summary>Tables and session stay readable until the next Init.</summary>
    public static void UnInit()
    {
        onDataTableUpdate = null;
        m_set_table_seq_cbk = null;
        m_table_node_type_dict.Clear();
        set_inc_table.Clear();
        ForgetSync();
    }

    /// <summary>A seq_no of 0 takes the next one of the store's own.</summary>
    public static void AddTable(string table_name, int update_type, byte[]? bindata, long seq_no, uint service_node_type, byte[]? md5_hash)
    {
        ProfileMgr.GetInstance().RecordNetMsgInfo(ProfileMgr.e_NetMsgType_ReceivePkg, table_name, bindata?.Length ?? 0);
        if (seq_no == 0) seq_no = ++m_seq_no;
        m_table_node_type_dict[table_name] = service_node_type;

        var version = new BinTableItem { m_data_seq = seq_no * 10, m_update_type = update_type, m_data = bindata };
        if (!m_table_data_map.TryGetValue(table_name, out var versions)) m_table_data_map[table_name] = versions = [];
        Insert(versions, version, set_inc_table.Count == 0 || set_inc_table.Contains(table_name));
        if (!m_table_seq_map.TryGetValue(table_name, out long pending) || version.m_data_seq < pending) m_table_seq_map[table_name] = version.m_data_seq;
        if (versions[^1].m_data_seq == version.m_data_seq) m_set_table_seq_cbk.CallAll(table_name, version.m_data_seq);

        if (IsUnchanged(table_name, md5_hash) || m_need_update_table_list.Contains(table_name)) return;
        m_need_update_table_list.Add(table_name);
    }

    static void Insert(List<BinTableItem> versions, BinTableItem version, bool incremental)
    {
        if (incremental || versions.Count == 0)
        {
            int at = versions.Count;
            while (at > 0 && versions[at - 1].m_data_seq >= version.m_data_seq) at--;
            versions.Insert(at, version);
            return;
        }
        versions.RemoveRange(0, versions.Count - 1);
        if (versions[0].m_data_seq < version.m_data_seq) versions[0] = version;
    }

    /// <summary>The oldest version, which stays.</summary>
    public static BinTableItem? GetTable(string table_name)
    {
        if (m_table_data_map.TryGetValue(table_name, out var versions) && versions.Count > 0) return versions[0];
        Debuger.Log("[BinDatabase]:no data, " + table_name);
        return null;
    }

    /// <summary>Takes the oldest version out.</summary>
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

    /// <summary>The lowest version that nobody has consumed, 0 if there is none.</summary>
    public static long GetSeqNo(string table_name) => m_table_seq_map.GetValueOrDefault(table_name);

    /// <summary>The values don't matter.</summary>
    public static void UpdateIncTableName(Dictionary<string, bool> dict) => set_inc_table.UnionWith(dict.Keys);

    /// <summary>Forgets all versions of the tables that this kind of server sent last, and returns their names.</summary>
    public static List<string> RemoveTableNameListByNodeType(uint service_node_type)
    {
        var names = ClearTableNameListSeqByNodeType(service_node_type);
        foreach (string name in names) m_table_data_map.Remove(name);
        return names;
    }

    /// <summary>Marks all versions of those tables as consumed.</summary>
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

    /// <summary>The callback hears at once of every table that waits. None changes nothing.</summary>
    public static void SetTableSeqCbk(Callback<string, long>? cbk)
    {
        if (cbk == null) return;
        m_set_table_seq_cbk = cbk;
        foreach (var (name, sequence) in m_table_seq_map.ToArray()) cbk.CallAll(name, sequence);
    }

    /// <summary>All tables of an answer or a push are stored.</summary>
    public static void FinishOneNetProtocol()
    {
        if (LuaManager.Instance != null) onDataTableUpdate.CallAll();
    }
}
