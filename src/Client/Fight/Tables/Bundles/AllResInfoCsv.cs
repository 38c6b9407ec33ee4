namespace ZorvGame;

/// <summary>The table form of the fight game's resource list. Loading it lower-cases the names, which the binary list doesn't.</summary>
sealed class AllResInfoCsv() : ListedTable<int, ResInfo>(RepeatedKey.Replace)
{
    public Dictionary<int, ResInfo> m_mapIDResInfo => Rows;
    public Dictionary<string, ResInfo> m_mapNameResInfo { get; } = [];
    public List<ResInfo> m_lstResinfo => AllRows;

    protected override IEnumerable<ResInfo> RowsToSave => AllRows.SortInPlace(row => row.nResID);

    public static AllResInfoCsv CreateCSV() => new();

    public override void Clear()
    {
        base.Clear();
        m_mapNameResInfo.Clear();
    }

    protected override bool Add(ResInfo row)
    {
        row.strName = row.strName.ToLowerInvariant();
        m_mapNameResInfo[row.strName] = row;
        return base.Add(row);
    }
}
