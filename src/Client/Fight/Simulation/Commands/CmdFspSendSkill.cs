using System.Numerics;

namespace ZorvGame;

/// <summary>Tells a skill view that its cast has begun.</summary>
sealed class CmdFspSendSkill() : FspCommand(CmdFspEnum.eFspSendSkill)
{
    public CViewObject? m_casterMt;

    /// <summary>The id of the skill's show, not of the skill.</summary>
    public int skillId;
    public EThingType targetType;
    public long targetId;
    public Vector3 m_startPos;
    public Vector3 m_endPos;
    public Vector3 m_dirPos;
    public int m_casterHid;
    public int m_targetHid;

    /// <summary>The skill's action time in milliseconds.</summary>
    public float m_m_protectAnimaTime;
    public int m_accelerateTime;

    /// <summary>The caster's uid if he is a monster, else 0.</summary>
    public long m_creatureId;
    public int m_durationMS;
    public bool m_canFocus;
}
