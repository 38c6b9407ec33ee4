namespace ZorvGame;

/// <summary>Takes back a request to cast a skill, if it still waits until the creature may act.</summary>
sealed class FspPlayerCancelSkill() : CreatureMessage(FspGameKey.FspPlayerCanelSkill, size: 17)
{
    static readonly CmdFspLogicCancelSkill s_command = new();

    public int m_skillId;

    protected override void ReadOrder(JGameStream stream) => m_skillId = stream.ReadInt();

    protected override IFspCmdType CommandFor(CCreature creature)
    {
        s_command.skillId = m_skillId;
        return s_command;
    }
}
