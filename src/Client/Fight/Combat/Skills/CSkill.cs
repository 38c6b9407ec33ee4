namespace ZorvGame;

/// <summary>A skill that a creature has learnt.</summary>
sealed class CSkill : CSkillBase
{
    public int mSkillLevel;

    public CSkill(SkillCsvInfo row, int level) => (base.Row, mSkillLevel) = (row, level);

    /// <summary>A learnt skill always has its row.</summary>
    public new SkillCsvInfo Row => base.Row!;
}
