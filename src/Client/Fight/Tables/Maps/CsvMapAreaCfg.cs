/*
 * Groups trigger areas by stage id; area ids need to be unique only within their stage, because
 * lookups start from the stage.
 */
namespace ZorvGame;

sealed class CsvMapAreaCfg : GroupedTable<MapAreaCsvData>
{
    public Dictionary<int, List<MapAreaCsvData>> m_Data => Groups;

    public override int KeyWidth => 2;

    protected override IEnumerable<MapAreaCsvData> RowsToSave => RowsOfSaveKey;

    public static CsvMapAreaCfg CreateCSV() => new();

    /// <summary>
    /// Returns null when either the stage or the area is unknown.
    /// </summary>
    public MapAreaCsvData? GetCSVData(int stageId, int id) => Groups.Find(stageId).FirstWith(static row => row.Id, id);
}
