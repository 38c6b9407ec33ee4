namespace ZorvGame;

/// <summary>Which templates use each asset; a record of the packing tools.</summary>
sealed class CsvRes2Prefab() : HeadedTable<Res2Prefab, CsvRes2Prefab.PrefabLine>(PlaceHolderStr)
{
    public const string PlaceHolderStr = "_";

    public sealed class PrefabLine
    {
        [Column(1)] public string Prefab = "";
    }

    public List<Res2Prefab> m_list { get; } = [];

    protected override IEnumerable<(Res2Prefab, IEnumerable<PrefabLine>)> RecordsToSave =>
        m_list.Select(asset => (asset, asset.AllPrefabs.Select(path => new PrefabLine { Prefab = path })));

    public static CsvRes2Prefab CreateCSV() => new();

    public void AddData(Res2Prefab? asset)
    {
        if (asset != null) m_list.Add(asset);
    }

    public override void Clear()
    {
        base.Clear();
        m_list.Clear();
    }

    protected override void AddChild(Res2Prefab head, PrefabLine child) => head.AllPrefabs.Add(child.Prefab);

    protected override void Store(Res2Prefab head) => AddData(head);

    protected override bool OnOrphan(int rowIndex)
    {
        TableLog.Error("CsvRes2Prefab 解析错误");
        return true;
    }
}
