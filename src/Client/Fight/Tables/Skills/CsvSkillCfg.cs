/*
 * Holds skills by id, where a later row replaces an earlier one, and keeps a second index by
 * cooldown id.
 */
namespace ZorvGame;

sealed class CsvSkillCfg() : KeyedTable<int, SkillCsvInfo>(RepeatedKey.Replace)
{
    readonly Dictionary<int, SkillCsvInfo> _byCooldown = [];

    public Dictionary<int, SkillCsvInfo> m_fileInfoCSV => Rows;

    protected override IEnumerable<SkillCsvInfo> RowsToSave => Rows.Values;

    public static CsvSkillCfg CreateCSV() => new();

    public SkillCsvInfo? GetSkillInfo(int skillId) => Rows.Find(skillId);

    /// <summary>The first skill with this cooldown id.</summary>
    public SkillCsvInfo? GetSkillInfoByCdId(int cdId) => _byCooldown.Find(cdId);

    public override void Clear()
    {
        base.Clear();
        _byCooldown.Clear();
    }

    protected override void _Load()
    {
        // The cooldown index comes after all rows are in; filled row by row, it could keep a skill
        // that a later row has replaced.
        base._Load();
        foreach (var skill in Rows.Values)
        {
            // A SkillLv of 501|502 gives -1, 501, 502, so data[1] is the first level's entry.
            skill.data = [-1, .. skill.SkillLv];
            _byCooldown.TryAdd(skill.CdId, skill);
        }
    }
}
