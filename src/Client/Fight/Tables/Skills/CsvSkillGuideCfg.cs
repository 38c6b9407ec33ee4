/*
 * Groups tutorial prompts by map: Add creates a map's entry at its first row and appends in file
 * order, so a map's rows need not be adjacent.
 */
using Client.Common.Containers;

namespace ZorvGame;

sealed class CsvSkillGuideCfg : RowTable<SkillGuideSingleData>
{
    public Dictionary<int, SkillGuideCsvData> m_dicData { get; } = [];

    /// <summary>
    /// Map, hero type and times. Add accepts a repeat, and GetSingleData then finds the earlier
    /// row.
    /// </summary>
    public override int KeyWidth => 3;

    public static CsvSkillGuideCfg CreateCSV() => new();

    public SkillGuideCsvData? GetData(int mapId) => m_dicData.Find(mapId);

    public override void Clear()
    {
        base.Clear();
        m_dicData.Clear();
    }

    protected override bool Add(SkillGuideSingleData row)
    {
        m_dicData.GetOrCreate(row.MapId).GuideDataList.Add(row);
        return true;
    }
}
