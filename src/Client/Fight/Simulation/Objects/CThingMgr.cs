/*
 * Chooses a registry by EThingType and hands the call on, keeping no state of its own. Heroes,
 * monsters and skill objects are addressed by uid and map uid, and a null map uid is passed on as
 * it is. Map area objects go by uid alone, so the map uid is dropped for them.
 */
using static ZorvGame.EThingType;

namespace ZorvGame;

/// <summary>Passes a call on to the registry of a thing's kind. Kinds without a registry are ignored.</summary>
static class CThingMgr
{
    /// <summary>
    /// The kind must match the thing's real type: a hero passed as THINGCLASS_MONSTER fails at the
    /// cast with an InvalidCastException.
    /// </summary>
    public static void AddThing(EThingType kind, long uid, CThing thing, long? mapId = null)
    {
        switch (kind)
        {
            case THINGCLASS_ACTOR: CPlayerMgr.Add(uid, (CPlayer)thing, mapId); break;
            case THINGCLASS_MONSTER: CMonsterMgr.Add(uid, (CMonster)thing, mapId); break;
            case THINGCLASS_Skill: CSkillObjectMgr.Add(uid, (CSkillObjectBase)thing, mapId); break;
            case THINGCLASS_MAPAREA: CMapAreaObjMgr.Add(uid, (CMapAreaObj)thing); break;
        }
    }

    public static void RemoveThing(EThingType kind, long uid, long? mapId = null)
    {
        switch (kind)
        {
            case THINGCLASS_ACTOR: CPlayerMgr.Remove(uid, mapId); break;
            case THINGCLASS_MONSTER: CMonsterMgr.Remove(uid, mapId); break;
            case THINGCLASS_Skill: CSkillObjectMgr.Remove(uid, mapId); break;
            case THINGCLASS_MAPAREA: CMapAreaObjMgr.Remove(uid); break;
        }
    }

    /// <summary>
    /// Only skill objects and map area objects are looked up here. A kind that has no registry,
    /// such as THINGCLASS_NONE, falls through to GetCreature and gives null there.
    /// </summary>
    public static CThing? GetThing(EThingType kind, long uid, long? mapId = null) => kind switch
    {
        THINGCLASS_Skill => CSkillObjectMgr.Get(uid, mapId),
        THINGCLASS_MAPAREA => CMapAreaObjMgr.Get(uid),
        _ => GetCreature(kind, uid, mapId),
    };

    public static CCreature? GetCreature(EThingType kind, long uid, long? mapId = null) => kind switch
    {
        THINGCLASS_ACTOR => CPlayerMgr.Get(uid, mapId),
        THINGCLASS_MONSTER => CMonsterMgr.Get(uid, mapId),
        _ => null,
    };

    /// <summary>A hero and a monster can have the same uid; the hero is found first.</summary>
    public static CCreature? GetCreature(long uid, long? mapId = null) =>
        (CCreature?)CPlayerMgr.Get(uid, mapId) ?? CMonsterMgr.Get(uid, mapId);

    public static void CleanUp(long? mapId = null)
    {
        CPlayerMgr.CleanUp(mapId);
        CMonsterMgr.CleanUp(mapId);
        CMapAreaObjMgr.CleanUp();
        CSkillObjectMgr.CleanUp(mapId);
    }
}
