namespace ZorvGame;

/// <summary>The kinds of things. A map steps them in this order. THINGCLASS_BARRIER and THINGCLASS_SLGCREATURE are unused.</summary>
enum EThingType
{
    THINGCLASS_NONE,
    THINGCLASS_ACTOR,
    THINGCLASS_MONSTER,
    THINGCLASS_BARRIER,
    THINGCLASS_Skill,
    THINGCLASS_MAPAREA,
    THINGCLASS_SLGCREATURE,
    THINGCLASS_MAX,
}
