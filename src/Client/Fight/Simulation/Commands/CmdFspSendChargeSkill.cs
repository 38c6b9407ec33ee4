using System.Numerics;

namespace ZorvGame;

/// <summary>Makes a creature show the warning effect of a skill. Its positions are logic units, held as floats.</summary>
sealed class CmdFspSendChargeSkill() : FspCommand(CmdFspEnum.FspSendChargeSkill)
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
    public float m_m_protectAnimaTime;

    public CmdFspSendChargeSkill(int skillId, Vector3 startPos, Vector3 dir) : this() =>
        (this.skillId, m_startPos, m_dirPos) = (skillId, startPos, dir);
}
