/*
 * Holds the numbers of skill levels by id; a later row replaces an earlier one, and Add gathers a
 * row's parameters before storing it.
 */
namespace ZorvGame;

sealed class CsvSkillDataCfg() : KeyedTable<int, SkillDataCsvInfo>(RepeatedKey.Replace)
{
    public Dictionary<int, SkillDataCsvInfo> m_skillDataCSV => Rows;

    protected override IEnumerable<SkillDataCsvInfo> RowsToSave => Rows.Values;

    public static CsvSkillDataCfg CreateCSV() => new();

    public SkillDataCsvInfo? GetSkillData(int dataId) => Rows.Find(dataId);

    /// <summary>In milliseconds; -1 for an unknown id.</summary>
    public int GetSkillCoolTime(int dataId) => Rows.Find(dataId)?.CdTime ?? -1;

    protected override bool Add(SkillDataCsvInfo row)
    {
        // Zeros are kept, so Param[0] is ParamValue1 and Param[5] is ParamValue6. This appends:
        // adding the same row object twice would leave twelve entries.
        row.Param.AddRange(row.ParamValue1, row.ParamValue2, row.ParamValue3, row.ParamValue4, row.ParamValue5, row.ParamValue6);
        return base.Add(row);
    }
}
