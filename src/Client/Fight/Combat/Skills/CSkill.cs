namespace ZorvGame;

/// <summary>A skill that a creature has learnt.</summary>
sealed class CSkill(int skillId, int level)
{
    public int mSkillId = skillId;
    public int mSkillLevel = level;
}
