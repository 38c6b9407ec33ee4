namespace ZorvGame;

/// <summary>The history of changes to dependency packing; a record of the packing tools.</summary>
sealed class CsvDPFileRecord() : HeadedTable<DPFileRecord, DPRecordDetails>(PlaceHolderStr)
{
    public const string PlaceHolderStr = "_";

    public List<DPFileRecord> RecordList { get; } = [];

    /// <summary>For each template path, the first record that names it.</summary>
    public Dictionary<string, DPFileRecord> fileDic { get; } = [];

    protected override IEnumerable<(DPFileRecord, IEnumerable<DPRecordDetails>)> RecordsToSave =>
        RecordList.SortInPlace(record => record.changeDate.Ticks).Select(record => (record, record.detailList.AsEnumerable()));

    public static CsvDPFileRecord CreateCSV() => new();

    public void AddRecord(DPFileRecord? record)
    {
        if (record == null) return;
        RecordList.Add(record);
        foreach (var detail in record.detailList)
            RepeatedKey.KeepFirstAndLog("解析DPFileRecord.csv文件出错 有两个相同记录:{0}").Insert(fileDic, detail.prefabPath, record);
    }

    public override void Clear()
    {
        base.Clear();
        RecordList.Clear();
        fileDic.Clear();
    }

    protected override void AddChild(DPFileRecord head, DPRecordDetails child) => head.detailList.Add(child);

    protected override void Store(DPFileRecord head) => AddRecord(head);

    protected override bool OnOrphan(int rowIndex)
    {
        TableLog.Error("CsvDPFileRecord load失败: 无changeDate信息");
        return false;
    }
}
