namespace ZorvGame;

/// <summary>Creatures accept this command and do nothing.</summary>
sealed class CmdFspLogicCancelSkill() : FspCommand(CmdFspEnum.eFspCancelSkill)
{
    public int skillId;
    public EThingType ownerType;
    public long ownerId;
}
