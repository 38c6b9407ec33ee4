/*
 * Nests points in dictionaries by stage, route and index, so a lookup needs no scan and a saved
 * stage is flattened back into rows.
 */
using Client.Common.Containers;

namespace ZorvGame;

/// <summary>Patrol points by stage, route and index.</summary>
sealed class CsvPointsCfg : TwoKeyTable<PointsCsvData, Dictionary<int, PointsCsvData>>
{
    public Dictionary<int, Dictionary<int, Dictionary<int, PointsCsvData>>> m_Data => Entries;

    public override int KeyWidth => 3;

    /// <summary>
    /// Yields the points of the stage in SaveKey, route by route, or nothing if that stage has no
    /// points.
    /// </summary>
    protected override IEnumerable<PointsCsvData> RowsToSave => Entries.Find(SaveKey)?.Values.SelectMany(route => route.Values) ?? [];

    public static CsvPointsCfg CreateCSV() => new();

    public PointsCsvData? GetCSVData(int stageId, int id, int index) => Find(stageId, id).Find(index);

    protected override bool Add(PointsCsvData row)
    {
        // TryAdd keeps the first point at an index; a repeated one is logged and dropped, and Add
        // still returns true.
        if (!Entries.GetOrCreate(row.StageId).GetOrCreate(row.Id).TryAdd(row.Index, row))
            TableLog.Error("巡逻点：", $"巡逻点所以重复 stage={row.StageId} Id= {row.Id}");
        return true;
    }
}
