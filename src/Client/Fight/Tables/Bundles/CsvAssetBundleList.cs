namespace ZorvGame;

sealed class CsvAssetBundleList() : ListedTable<int, ABDependentData>(RepeatedKey.Replace)
{
    public Dictionary<int, ABDependentData> m_map => Rows;
    public List<ABDependentData> m_list => AllRows;

    protected override IEnumerable<ABDependentData> RowsToSave => AllRows.SortInPlace(row => row.ABId);

    public static CsvAssetBundleList CreateCSV() => new();

    public void AddData(ABDependentData row) => Add(row);
}
