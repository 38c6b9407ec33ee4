namespace ZorvGame;

/// <summary>The bundle index of each template, by folder and file name; a record of the packing tools.</summary>
sealed class CsvPrefab2Bundle() : HeadedTable<CsvPrefab2Bundle.FolderLine, CsvPrefab2Bundle.FileLine>(EmptyStr)
{
    public const string EmptyStr = "_";

    public sealed class FolderLine
    {
        [Column(0)] public string Folder = "";
        public Dictionary<string, int> Files = [];
    }

    public sealed class FileLine
    {
        [Column(1)] public string File = "";
        [Column(2)] public int BundleIndex;
    }

    public Dictionary<string, Dictionary<string, int>> m_Map { get; } = [];

    protected override IEnumerable<(FolderLine, IEnumerable<FileLine>)> RecordsToSave =>
        from folder in m_Map
        select (new FolderLine { Folder = folder.Key },
            folder.Value.Select(file => new FileLine { File = file.Key, BundleIndex = file.Value }));

    public static CsvPrefab2Bundle CreateCSV() => new();

    /// <summary>Throws a FormatException if the folder is there already.</summary>
    public void AddData(string folder, Dictionary<string, int> files) => RepeatedKey.Fail.Insert(m_Map, folder, files);

    /// <summary>-1 if there is none. The path is looked up in lower case.</summary>
    public int GetAssetBundleIndex(string prefabPath)
    {
        var path = prefabPath.ToLowerInvariant();
        var slash = path.LastIndexOf('/');
        return slash < 0 ? -1 : m_Map.Find(path[..slash])?.GetValueOrDefault(path[(slash + 1)..], -1) ?? -1;
    }

    public override void Clear()
    {
        base.Clear();
        m_Map.Clear();
    }

    protected override void AddChild(FolderLine head, FileLine child) => RepeatedKey.Fail.Insert(head.Files, child.File, child.BundleIndex);

    protected override void Store(FolderLine head) => AddData(head.Folder, head.Files);

    protected override void _Load()
    {
        base._Load();
        TableLog.RoutineError("[合包测试] CsvPrefab2Bundle 总数据量为:" + m_Map.Count);
    }
}
