namespace ZorvGame;

/// <summary>The rules of damage.</summary>
static class Combat
{
    public static bool GetResultImpact(CCreature attacker, CCreature defender, CImpact impact, int skillId, bool critical) => false;

    /// <summary>Installs a game mode's last word on every damage; null removes it.</summary>
    public static void SetExtraResultFunction(Delegate? function, long? mapId = null) { }
}
