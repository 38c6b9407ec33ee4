namespace ZorvGame;

/// <summary>The table ids for which the battle code has special rules.</summary>
static class BattleIds
{
    /// <summary>The hero who fights when a start names none.</summary>
    public const int DefaultHero = 1;

    /// <summary>The hero who stands in for one that has no row.</summary>
    public const int FallbackHero = 3;

    public const int CustomShotMap = 3;
    public const int CardMap = 99;

    /// <summary>Map ids and difficulties above this scale their monsters by the pass-level table.</summary>
    public const int LastUnscaledMap = 100;

    /// <summary>Monsters of this id die whenever the wave changes.</summary>
    public const int ShieldMonster = 150013;

    /// <summary>This skill starts at its target's position instead of its caster's.</summary>
    public const int SkillStartingAtTarget = 1200035;

    public const int AreaGroundEffect = 330000008;
    public const int AreaArrowEffect = 300028;
    public const int HeadPointerEffect = 30335;

    /// <summary>The animation of a door that opens and of a police car at the end of its patrol.</summary>
    public const int OpeningAnimation = 18;

    /// <summary>The row of the factor table that holds the version of the battle's numbers.</summary>
    public const int BattleVersionFactor = 5;
}
