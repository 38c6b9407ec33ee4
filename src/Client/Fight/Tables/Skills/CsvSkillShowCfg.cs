/*
 * Tells by show id which kind of view presents a skill; the first row of an id stays. Saving sorts
 * by skillID, whatever the file's order was.
 */
namespace ZorvGame;

sealed class CsvSkillShowCfg() : KeyedTable<int, SkillShowCsvData>(RepeatedKey.KeepFirstAndLog("CsvSkillShowCfg表中有重复id:{0}"))
{
    public Dictionary<int, SkillShowCsvData> m_dicData => Rows;

    protected override IEnumerable<SkillShowCsvData> RowsToSave => Rows.Values.OrderBy(row => row.skillID);

    public static CsvSkillShowCfg CreateCSV() => new();

    public SkillShowCsvData? GetData(int showId) => Rows.Find(showId);
}
