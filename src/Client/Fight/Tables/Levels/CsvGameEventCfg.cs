/*
 * Groups level events by stage id, so GetCSVData picks the stage's list first and then scans it
 * for the event id.
 */
namespace ZorvGame;

sealed class CsvGameEventCfg : GroupedTable<GameEventCSV>
{
    public Dictionary<int, List<GameEventCSV>> m_Data => Groups;

    public override int KeyWidth => 2;

    protected override IEnumerable<GameEventCSV> RowsToSave => RowsOfSaveKey;

    public static CsvGameEventCfg CreateCSV() => new();

    /// <summary>
    /// An unknown stage or id gives null; if an id repeats within a stage, the earliest row in the
    /// file is returned.
    /// </summary>
    public GameEventCSV? GetCSVData(int stageId, int id) => Groups.Find(stageId).FirstWith(static row => row.Id, id);
}
