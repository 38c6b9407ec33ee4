using System.Numerics;

namespace ZorvGame;

/// <summary>The base of the commands that show a skill: who casts it, at whom, and where.</summary>
abstract class SkillCommand(CmdFspEnum kind) : FspCommand(kind)
{
    public CViewObject? m_casterMt;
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
}
