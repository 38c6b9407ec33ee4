namespace ZorvGame;

/// <summary>What is heard when someone dies. The ids for monsters are those of effects that carry a sound.</summary>
static class CombatSound
{
    public const int sWillDie = 400081;
    public const int sJackDie = 400082;

    /// <summary>A monster without an effect of its own gets one of these at random.</summary>
    public static ReadOnlySpan<int> sCombatNormalMonsterDieSound => [340000016, 340000017];

    /// <summary>The effect of a monster that has its own, or null.</summary>
    public static int? sSpecialMonsterDieSound(int monsterId) => monsterId switch
    {
        140008 => 340000018,
        120001 => 340000019,
        120002 => 340000020,
        120003 => 312000312,
        120004 => 312000412,
        120005 or 120006 => 312000512,
        120007 => 312000613,
        120008 or 120009 => 312000712,
        120010 or 120011 => 312000812,
        BattleIds.ShieldMonster => 310000323,
        _ => null,
    };
}
