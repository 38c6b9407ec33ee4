/*
 * Builds cutscenes from two kinds of row: IsChild tells a binding from a cutscene's own row,
 * AddChild puts it in that cutscene's BindList, and Store files the cutscene by its Index.
 */
namespace ZorvGame;

/// <summary>Cutscenes. The rows that follow a cutscene's row with -1 in their first column are its bindings.</summary>
sealed class CsvTimelineCfg() : HeadedTable<TimelineCsvData, TLBindData>(BindMarker)
{
    /// <summary>
    /// IsChild tests for the same -1 as a number, so the two must change together.
    /// </summary>
    public const string BindMarker = "-1";

    public Dictionary<int, TimelineCsvData> m_dicData { get; } = [];

    public static CsvTimelineCfg CreateCSV() => new();

    public TimelineCsvData? GetData(int timelineId) => m_dicData.Find(timelineId);

    public void SaveCsvData(TimelineCsvData? timeline)
    {
        // The first cutscene with an Index stays; a later one is logged and dropped together with
        // the bindings in its BindList.
        if (timeline != null) RepeatedKey.KeepFirstAndLog("TimelineCSV重复ID：{0}").Insert(m_dicData, timeline.Index, timeline);
    }

    public override void Clear()
    {
        base.Clear();
        m_dicData.Clear();
    }

    protected override bool IsChild(int rowIndex) => m_csv.GetIntData(rowIndex, 0) == -1;

    protected override void AddChild(TimelineCsvData head, TLBindData child) => head.BindList.Add(child);

    protected override void Store(TimelineCsvData head) => SaveCsvData(head);

    /// <summary>
    /// A binding row that belongs to no cutscene is logged and not stored.
    /// </summary>
    protected override bool OnOrphan(int rowIndex)
    {
        TableLog.Error($"策划注意**************************加载TimelineCSV错误  当前行:{rowIndex}不属于任何一个timeline的index");
        return true;
    }
}
