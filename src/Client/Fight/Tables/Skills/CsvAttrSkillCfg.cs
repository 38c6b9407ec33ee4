/*
 * Finds passive property skills by id; a repeated id fails the load and leaves the table empty.
 */
namespace ZorvGame;

sealed class CsvAttrSkillCfg() : KeyedTable<int, AttrSkillCsvInfo>(RepeatedKey.Fail)
{
    public Dictionary<int, AttrSkillCsvInfo> m_fileInfoCSV => Rows;

    public static CsvAttrSkillCfg CreateCSV() => new();

    public AttrSkillCsvInfo? GetSkillInfo(int skillId) => Rows.Find(skillId);
}
