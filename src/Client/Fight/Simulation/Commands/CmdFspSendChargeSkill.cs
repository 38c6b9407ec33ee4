using System.Numerics;

namespace ZorvGame;

/// <summary>Makes a creature show the warning effect of a skill. Its positions are logic units, held as floats.</summary>
sealed class CmdFspSendChargeSkill() : SkillCommand(CmdFspEnum.FspSendChargeSkill)
{
    public CmdFspSendChargeSkill(int skillId, Vector3 startPos, Vector3 dir) : this()
    {
        this.skillId = skillId;
        m_startPos = startPos;
        m_dirPos = dir;
    }
}
