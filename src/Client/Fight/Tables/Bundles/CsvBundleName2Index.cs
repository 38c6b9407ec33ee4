namespace ZorvGame;

/// <summary>Bundles by their index; a record of the packing tools.</summary>
sealed class CsvBundleName2Index : RowTable<CsvBundleName2Index.Line>
{
    public sealed class Line
    {
        [Column(0)] public int Index;
        [Column(1)] public string pkgName = "";
        [Column(2)] public string bundleName = "";
    }

    public Dictionary<int, BundlePathInfo> m_Map { get; } = [];

    protected override IEnumerable<Line> RowsToSave =>
        m_Map.Select(entry => new Line { Index = entry.Key, pkgName = entry.Value.pkgName, bundleName = entry.Value.bundleName });

    public static CsvBundleName2Index CreateCSV() => new();

    public void AddData(int index, BundlePathInfo path) => m_Map[index] = path;

    /// <summary>The bundle's name. An unknown index gives the empty text and leaves pkgName as it is.</summary>
    public string GetAssetBundlePath(int index, ref string pkgName)
    {
        if (!m_Map.TryGetValue(index, out var path)) return "";
        pkgName = path.pkgName;
        return path.bundleName;
    }

    public override void Clear()
    {
        base.Clear();
        m_Map.Clear();
    }

    protected override bool Add(Line row)
    {
        AddData(row.Index, new BundlePathInfo(row.pkgName, row.bundleName));
        return true;
    }

    protected override void _Load()
    {
        base._Load();
        TableLog.RoutineError("[合包测试] CsvBundleName2Index 总数据量为:" + m_Map.Count);
    }
}
