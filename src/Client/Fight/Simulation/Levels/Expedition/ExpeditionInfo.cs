using static ZorvGame.FixedMath;

namespace ZorvGame;

/// <summary>The numbers of the running expedition, and its damage rule.</summary>
static class ExpeditionInfo
{
    /// <summary>The id of the expedition's rows in the strength table; 0 stands for the map's own id.</summary>
    public static int StrengthID;

    /// <summary>The id under which the stage is shown to the player.</summary>
    public static int StrengthIDReal;

    /// <summary>The player can't win unless his battle level is above it; 0 for no limit.</summary>
    public static int ForceLimit;

    static ExpeditionBattleLVRatioData? BattleRatioConfig;

    /// <summary>The battle level of the player's side.</summary>
    public static int SelfBattleLV { get; private set; }

    public static void Reset()
    {
        StrengthID = 0;
        StrengthIDReal = 0;
        SelfBattleLV = 0;
        ForceLimit = 0;
    }

    public static int GetStrengthID(long? mapId = null) => StrengthID != 0 ? StrengthID : CMapMgr.Get(mapId)?.m_sceneId ?? 0;

    public static void InitSelfBattleLV(int level)
    {
        SelfBattleLV = level;
        BattleRatioConfig = ExpeditionConfigHelper.GetRatio(level);
    }

    /// <summary>A monster above the player's battle level takes less damage and deals more. All amounts are fixed-point.</summary>
    public static long ExtraResultFunction(long damage, CCreature attacker, CCreature defender, CImpact? impact, int skillId, bool critical)
    {
        bool playerHits = attacker.getCampId() == CCreature.PlayerSide, playerIsHit = defender.getCampId() == CCreature.PlayerSide;
        if (ForceLimit != 0 && ForceLimit >= SelfBattleLV)
        {
            if (playerHits) return 0;
            if (playerIsHit) return Max(damage, Create(defender.GetHP()));
        }

        var attackerLevel = Create(playerHits ? SelfBattleLV : attacker.GetBattleLV());
        var defenderLevel = Create(playerIsHit ? SelfBattleLV : defender.GetBattleLV());
        if ((!playerHits && attackerLevel <= 0) || (!playerIsHit && defenderLevel <= 0)) return damage;
        var lead = playerHits ? Div(defenderLevel, attackerLevel) : Div(attackerLevel, defenderLevel);
        if (lead <= One) return damage;
        long a = Create(BattleRatioConfig?.A ?? 1), b = Create(BattleRatioConfig?.B ?? 1);
        return playerHits ? Div(Mul(damage, a), lead + a - One) : Mul(damage, One + Div(lead - One, b));
    }
}
