namespace ZorvGame;

/// <summary>One skill that a hero starts with, and its slot.</summary>
sealed class PlayerInitSkillCsvInfo
{
    [Column(0)] public int nOccuId;                     // the hero
    [Column(1)] public int nSkillId;                    // which table it names depends on SkillType
    [Column(3)] public int nSkillLv;
    [Column(4)] public int nSkillIndx;                  // the slot
    [Column(5)] public int nPreSkillId;
    [Column(7)] public int nPreSkillLv;
    [Column(8)] public int nOpenSkillLv;
    [Column(9, Cell.Bars)] public List<int> listOpenNeedActorLv = [];
    [Column(10)] public PlayerInitSkillType SkillType;
    [Column(11, Cell.Semicolons, Names = eAllCSV.eAC_CsvStdImpactCfg)] public int[] BuffList = [];

    public int GetMaxLv() => listOpenNeedActorLv.Count;

    /// <summary>Whether a lookup by slot may return this row, in a card battle or outside one.</summary>
    public bool Fits(bool isPVP) =>
        isPVP ? SkillType is PlayerInitSkillType.Normal or PlayerInitSkillType.CardSKill : SkillType != PlayerInitSkillType.CardSKill;
}
