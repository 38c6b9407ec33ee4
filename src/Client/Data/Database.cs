namespace Client.Data;

/// <summary>Reads server tables for compiled code. Main thread only.</summary>
static class Database
{
    static readonly Dictionary<string, TableItem> m_table_data_map = [];

    public static void Init()
    {
        m_table_data_map.Clear();
        DataOp.Init();
    }

    public static void UnInit() => m_table_data_map.Clear();

    /// <summary>
    /// With need_pop the newest version, and all are taken from the store. Without, the oldest, which stays the one for good:
    /// a run keeps the settings that it began with.
    /// </summary>
    public static TableItem GetTable(string table_name, bool need_pop)
    {
        var item = GetItem(table_name);
        if (need_pop)
        {
            // A late one may be older than what was read before.
            while (BinDatabase.GetSeqNo(table_name) != 0) Advance(item, BinDatabase.PopTable(table_name));
            return item;
        }
        while (item.m_data_seq < BinDatabase.GetSeqNo(table_name))
        {
            Advance(item, BinDatabase.GetTable(table_name));
            // Older ones may lie in front of the first that waits.
            if (item.m_data_seq < BinDatabase.GetSeqNo(table_name)) BinDatabase.PopTable(table_name);
        }
        return item;
    }

    /// <summary>The newest version, for tables that always come whole. All stay in the store.</summary>
    public static TableItem GetTableRPG(string table_name)
    {
        var item = GetItem(table_name);
        if (BinDatabase.GetSeqNo(table_name) != 0) Advance(item, BinDatabase.GetNewest(table_name));
        return item;
    }

    static TableItem GetItem(string table_name)
    {
        if (!m_table_data_map.TryGetValue(table_name, out var item)) m_table_data_map[table_name] = item = new TableItem();
        return item;
    }

    static void Advance(TableItem item, BinTableItem? version)
    {
        if (version == null || version.m_data_seq <= item.m_data_seq) return;
        (item.m_data_seq, item.m_data) = (version.m_data_seq, version.m_data);
    }
}
