namespace ZorvGame;

sealed class CsvPlayerInitSkillCfg : TwoKeyTable<PlayerInitSkillCsvInfo, PlayerInitSkillCsvInfo>
{
    public Dictionary<int, Dictionary<int, PlayerInitSkillCsvInfo>> m_mapOccupationInitSkills => Entries;

    public static CsvPlayerInitSkillCfg CreateCSV() => new();

    /// <summary>The hero's rows by skill id, in table order.</summary>
    public Dictionary<int, PlayerInitSkillCsvInfo>? GetPlayerSkill(int heroId) => Entries.Find(heroId);

    public PlayerInitSkillCsvInfo? GetPlayerInitSkillBySkillId(int heroId, int skillId) => Find(heroId, skillId);

    public int GetPlayeSkillIndexBySkillId(int heroId, int skillId) => Find(heroId, skillId)?.nSkillIndx ?? -1;

    /// <summary>The first row of the slot that fits: in PVP a normal or a card skill, otherwise anything but a card skill.</summary>
    public PlayerInitSkillCsvInfo? GetPlayerInitSkillByIndex(int heroId, int slot, bool isPVP = false)
    {
        if (!Entries.TryGetValue(heroId, out var skills)) return null;
        foreach (var row in skills.Values)
            if (row.nSkillIndx == slot && row.Fits(isPVP)) return row;
        return null;
    }

    protected override bool Add(PlayerInitSkillCsvInfo row) => Insert(row.nOccuId, row.nSkillId, row, RepeatedKey.Replace);
}
