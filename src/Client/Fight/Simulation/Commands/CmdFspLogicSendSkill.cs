/*
 * Carries a request to cast a skill to CCreature.StartUseSkill. Set fills a new or reused object,
 * and CopyFrom lets QueueSkill keep a request after its sender has reused the command.
 */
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
    /// <summary>
    /// StartUseSkill shifts a bullet's start by this vector times MuzzleDistance, so a direction of
    /// length 1 moves it 2 units.
    /// </summary>
    public Vector2d m_dirPos;

    public CmdFspLogicSendSkill(int skillId, CCreature? target, Vector2d pos, Vector2d dir) : this() => Set(skillId, target, pos, dir);

    public CmdFspLogicSendSkill(int skillId, CCreature? target, Vector3 pos, Vector3 dir)
        : this(skillId, target, new Vector2d(pos), new Vector2d(dir))
    {
    }

    /// <summary>Fills the command as its constructor does, for reuse.</summary>
    public CmdFspLogicSendSkill Set(int skillId, CCreature? target, Vector2d pos, Vector2d dir)
    {
        this.skillId = skillId;
        targetType = target?.GetClassId() ?? EThingType.THINGCLASS_NONE;
        targetId = target?.GetId() ?? 0;
        // Clears the start left by an earlier use; a caller with its own start sets it after this
        // call.
        m_startPos = Vector2d.zero;
        m_targetPos = pos;
        m_dirPos = dir;
        return this;
    }

    public CmdFspLogicSendSkill CopyFrom(CmdFspLogicSendSkill other)
    {
        skillId = other.skillId;
        targetType = other.targetType;
        targetId = other.targetId;
        m_startPos = other.m_startPos;
        m_targetPos = other.m_targetPos;
        m_dirPos = other.m_dirPos;
        return this;
    }
}
