namespace ZorvGame;

/// <summary>Lists of resources to preload. The registry doesn't hold this table: whoever needs it creates and loads it.</summary>
sealed class PreLoadCsv() : KeyedTable<int, PreLoadCsvData>(RepeatedKey.Fail)
{
    /// <summary>By the row's position.</summary>
    public Dictionary<int, PreLoadCsvData> m_dicData => Rows;

    public override int KeyWidth => 0;

    public static PreLoadCsv CreateCSV() => new();

    /// <summary>A new list of the resource ids in all rows of this id and type.</summary>
    public List<int> GetData(int id, int type)
    {
        List<int> resources = [];
        foreach (var row in Rows.Values.Where(row => row.Index == id && row.Type == type))
            GetList($"{row.modelResId}|{row.skillResId}|{row.soundResId}".Split('|'), resources);
        return resources;
    }

    public List<int> GetData(List<int>? ids, int type) => [.. ids?.SelectMany(id => GetData(id, type)) ?? []];

    /// <summary>Appends the resource id of each "note:name" entry; a wrong entry is logged and skipped.</summary>
    public static void GetList(string[] entries, List<int> resources)
    {
        foreach (var entry in entries.Where(entry => entry != ""))
        {
            if (entry.Split(':') is not [_, var name]) TableLog.Error("预加载资源所填格式不对：" + entry);
            else if (ResInfosResource.GetResInfo(name) is { } resource) resources.Add(resource.nResID);
            else TableLog.Error("预加载资源表所填资源为空：" + name);
        }
    }

    protected override int KeyOf(PreLoadCsvData row) => Rows.Count;
}
