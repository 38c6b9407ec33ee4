namespace ZorvGame;

/// <summary>Takes back a queued request for a skill. Only the skill's id is read.</summary>
sealed class CmdFspLogicCancelSkill() : FspCommand(CmdFspEnum.eFspCancelSkill)
{
    public int skillId;
    public EThingType ownerType;
    public long ownerId;
}
