namespace ZorvGame;

/// <summary>Tells a skill view that its cast has begun. Its skillId is the id of the skill's show, not of the skill.</summary>
sealed class CmdFspSendSkill() : SkillCommand(CmdFspEnum.eFspSendSkill)
{
    public int m_accelerateTime;

    /// <summary>The caster's uid if he is a monster, else 0.</summary>
    public long m_creatureId;
    public int m_durationMS;
    public bool m_canFocus;
}
