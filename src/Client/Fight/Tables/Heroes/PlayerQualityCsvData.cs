namespace ZorvGame;

/// <summary>What the level of a skill slot adds to a hero.</summary>
sealed class PlayerQualityCsvData
{
    public int Id;                                      // hero id * 1000 + slot
    public int StarNum;                                 // the slot's skill level + 1
    public int HPAdditional;
    public int AtkAdditional;
    public int DefAdditional;
    public int AcceleRate;
    public int SuddenlyRateAdditional;
    public int DamageRateAdditional;
    public int DamageRateReduction;
}
