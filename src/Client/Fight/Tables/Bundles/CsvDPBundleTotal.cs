namespace ZorvGame;

/// <summary>The totals of dependency packing, by asset path; a record of the packing tools.</summary>
sealed class CsvDPBundleTotal() : ListedTable<string, DPBundleData>(RepeatedKey.Replace)
{
    public Dictionary<string, DPBundleData> m_map => Rows;
    public List<DPBundleData> m_list => AllRows;

    public override int KeyWidth => 0;

    public static CsvDPBundleTotal CreateCSV() => new();

    public void AddData(DPBundleData row) => Add(row);

    /// <summary>The paths of the assets whose status is 1.</summary>
    public string[] GetAllFiles() => [.. AllRows.Where(row => row.AssetStatus == 1).Select(row => row.AssetPath)];

    protected override string KeyOf(DPBundleData row) => row.AssetPath;
}
