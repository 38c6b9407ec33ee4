/*
 * Groups the monsters placed on maps by map id.
 */
namespace ZorvGame;

sealed class CsvMapMonCfg : GroupedTable<CSVSceneMon>
{
    public Dictionary<int, List<CSVSceneMon>> m_map => Groups;

    /// <summary>
    /// Maps are saved in ascending id order, and the monsters of a map keep their file order.
    /// </summary>
    protected override IEnumerable<CSVSceneMon> RowsToSave => Groups.OrderBy(map => map.Key).SelectMany(map => map.Value);

    public static CsvMapMonCfg CreateCSV() => new();

    /// <summary>
    /// Hands out the table's own list, so changes to it change the table; an unknown map gives
    /// null.
    /// </summary>
    public List<CSVSceneMon>? GetMonListFromSceneID(int mapId) => Groups.Find(mapId);
}
