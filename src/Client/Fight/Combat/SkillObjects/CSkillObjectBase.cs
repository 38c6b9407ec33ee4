namespace ZorvGame;

/// <summary>What a cast puts on the map: a bullet, a delayed hit or a barrier.</summary>
class CSkillObjectBase(long uid, long? mapId = null) : CObject(EThingType.THINGCLASS_Skill, uid, mapId)
{
    /// <summary>Shows the hit on a creature.</summary>
    public void BeHit(CCreature receiver) { }
}
