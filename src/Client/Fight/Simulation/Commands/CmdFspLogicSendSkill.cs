using System.Numerics;

namespace ZorvGame;

sealed class CmdFspLogicSendSkill() : FspCommand(CmdFspEnum.eFspSendSkill)
{
    public int skillId;
    public EThingType targetType;
    public long targetId;

    // A zero position means that none is given, and the caster fills it in.
    public Vector2d m_startPos;
    public Vector2d m_targetPos;
    public Vector2d m_dirPos;

    public CmdFspLogicSendSkill(int skillId, CCreature? target, Vector2d pos, Vector2d dir) : this() => Set(skillId, target, pos, dir);

    public CmdFspLogicSendSkill(int skillId, CCreature? target, Vector3 pos, Vector3 dir)
        : this(skillId, target, new Vector2d(pos), new Vector2d(dir))
    {
    }

    /// <summary>Fills the command as its constructor does, for reuse.</summary>
    public CmdFspLogicSendSkill Set(int skillId, CCreature? target, Vector2d pos, Vector2d dir)
    {
        (this.skillId, targetType, targetId) = (skillId, target?.GetClassId() ?? EThingType.THINGCLASS_NONE, target?.GetId() ?? 0);
        (m_startPos, m_targetPos, m_dirPos) = (Vector2d.zero, pos, dir);
        return this;
    }

    public CmdFspLogicSendSkill CopyFrom(CmdFspLogicSendSkill other)
    {
        (skillId, targetType, targetId) = (other.skillId, other.targetType, other.targetId);
        (m_startPos, m_targetPos, m_dirPos) = (other.m_startPos, other.m_targetPos, other.m_dirPos);
        return this;
    }
}
