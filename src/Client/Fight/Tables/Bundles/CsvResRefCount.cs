namespace ZorvGame;

/// <summary>How often each asset is used, and what that costs; a record of the packing tools.</summary>
sealed class CsvResRefCount() : ListedTable<string, RefData>(RepeatedKey.Replace)
{
    public Dictionary<string, RefData> m_Map => Rows;
    public List<RefData> m_list => AllRows;

    protected override IEnumerable<RefData> RowsToSave => AllRows.SortInPlace(row => -(long)row.totalSize);

    public static CsvResRefCount CreateCSV() => new();

    public void AddRefData(RefData row) => Add(row);
}
