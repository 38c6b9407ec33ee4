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

    /// <summary>The monster that a summon makes when its row names none.</summary>
    public const int DefaultMinion = 140006;

    // The two guards of impact logic 24, and the impact that each of them starts with.
    public const int GuardMonster = 150010;
    public const int GuardImpact = 1500101012;

    /// <summary>The control impact (stun, silence and so on) that has no effect on bosses.</summary>
    public const int ControlThatSparesBosses = 1000012012;

    /// <summary>
    /// For this skill the controlled hero prefers near enemies to those ahead. Casting it also ends the view of the skill below.
    /// </summary>
    public const int NearestTargetSkill = 1000012;
    public const int SkillEndedByNearestTargetSkill = 1000013;

    /// <summary>When an impact launches this skill, its bullets fly higher from the third on.</summary>
    public const int RisingShotSkill = 1200086;

    /// <summary>This skill starts at its target's position instead of its caster's.</summary>
    public const int SkillStartingAtTarget = 1200035;

    public const int AreaGroundEffect = 330000008;
    public const int AreaArrowEffect = 300028;
    public const int HeadPointerEffect = 30335;
    public const int GuardArrowEffect = 300029;

    /// <summary>Played at each interval of an impact that cures or changes a property.</summary>
    public const int ImpactTickEffect = 330000013;

    /// <summary>The only animation with which a raging monster takes a hit.</summary>
    public const int RageHitAnimation = 27;

    /// <summary>The animation of a door that opens and of a police car at the end of its patrol.</summary>
    public const int OpeningAnimation = 18;

    /// <summary>The row of the factor table that holds the version of the battle's numbers.</summary>
    public const int BattleVersionFactor = 5;

    /// <summary>Whether a creature's damage counts a hundredfold in taunt tables.</summary>
    public static bool DrawsAllMonsters(long uid, int mapId) => uid == 9 && mapId is 5 or 7;

    /// <summary>Monsters with this AI wake when the fight begins.</summary>
    public const int WaitingAi = 4;

    public const int PatrolAnimation = 3;
    public const int SirenSound = 400002;
    public const int DoorSound = 400017;

    /// <summary>At this level event the battle pauses until the player casts the ultimate.</summary>
    public const int UltimateLessonEvent = 300002;

    public static bool PausesCompanions(int eventId) => eventId is 501202 or 701202;

    /// <summary>Whether the map's monsters hold their birth pose until the fight begins.</summary>
    public static bool HasUnbornMonsters(int mapId) => mapId is 4 or 5 or 7;

    /// <summary>Whether companions follow faster and on a longer leash.</summary>
    public static bool HurriesCompanions(int mapId) => mapId is 5 or 7;

    /// <summary>Whether GameOver follows the level's end without a delay.</summary>
    public static bool EndsAtOnce(int mapId) => mapId is >= 100 and <= 199;

    /// <summary>The hero row that holds a companion's place after the team has turned about; null if he keeps his place.</summary>
    public static int? SwappedFormationRow(int heroIndex) => heroIndex switch { 1 => 32, 2 => 31, _ => null };
}
