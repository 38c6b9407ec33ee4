namespace ZorvGame;

/// <summary>The kinds of monsters: the Type of their rows.</summary>
enum eMonsterType
{
    MONSTER_TYPE_NONE,
    MONSTER_TYPE_MONSTER,
    MONSTER_TYPE_NPC,
    MONSTER_TYPE_PILAR,
    PoliceCar,
    CanDestroyedPoliceCar,
    OilDrum,
    TreasureChest,
}
