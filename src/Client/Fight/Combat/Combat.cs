using static ZorvGame.CreatureProp;

namespace ZorvGame;

/// <summary>The rules that turn the base damage of an impact into the damage that it deals. All factors are fixed-point numbers.</summary>
static class Combat
{
    static readonly Dictionary<long, ExtraResultFunction> ExtraResultFunctionDic = [];
    static ExtraResultFunction? s_extraResultFunction;

    /// <summary>Scales all damage that comes from attack against defence.</summary>
    public static long FactorX { get; private set; } = FixedMath.One;

    /// <summary>The share of the attack that gets through a defence.</summary>
    public static long FactorY { get; private set; } = FixedMath.One / 5;

    /// <summary>The weight of the defence against damage that comes from a property.</summary>
    public static long FactorM { get; private set; } = FixedMath.One / 5;

    public static long FactorRestraint { get; private set; }

    public static long FactorBeRestraint { get; private set; }

    /// <summary>Reads the factor table. Each start of a battle calls this.</summary>
    public static void LoadFactors()
    {
        FactorX = FixedMath.Create(BattleTables.Factor(0));
        FactorY = FixedMath.Create(BattleTables.Factor(1));
        FactorM = FixedMath.Create(BattleTables.Factor(2));
        FactorRestraint = FixedMath.One + FixedMath.Create((int)BattleTables.Factor(3), CombatConst.NUMERICAL_RATIO);
        FactorBeRestraint = FixedMath.One - FixedMath.Create((int)BattleTables.Factor(4), CombatConst.NUMERICAL_RATIO);
    }

    /// <summary>The draw lies between 0 and 999, so a rate of 0 still hits once in 1,000.</summary>
    public static bool isCriticalHit(CCreature attacker, int draw) => attacker.GetPropNum(CREATURE_PROPID_SUDDENLY_RATE) >= draw;

    public static CampRelation GetCampRelation(CampDefine attacker, CampDefine defender) =>
        attacker == CampDefine.All || defender == CampDefine.All ? CampRelation.None : (attacker - defender) switch
        {
            1 or -2 => CampRelation.Restraint,
            -1 or 2 => CampRelation.BeRestraint,
            _ => CampRelation.None,
        };

    /// <summary>
    /// Works out the damage of a damage impact and stores it there. For any other impact it changes nothing and returns false.
    /// </summary>
    public static bool GetResultImpact(CCreature? attacker, CCreature defender, CImpact impact, int skillId, bool critical)
    {
        if (attacker == null || impact.GetLogic() is not DamageLogic logic) return false;
        if (CGlobalCommonMgr.GetCSVSkillData(impact.m_skillDataId) is not { } data) return false;

        var isAttack = data.IsNormalAttack;
        var damage = logic.GetBaseDamage(impact, attacker, defender, skillId, data);
        if (isAttack && critical)
            damage = FixedMath.Mul(damage, FixedMath.One + FixedMath.Create(attacker.GetPropNum(CREATURE_PROPID_CRITICAL_ADDPER), 100));
        damage = FixedMath.Mul(damage, CampFactor(attacker, defender));

        // A percentage for all damage, and one for attacks or for skills.
        var ownReduction = isAttack ? CREATURE_PROPID_ATTACK_DAMAGE_REDUCTION : CREATURE_PROPID_SKILL_DAMAGE_REDUCTION;
        var ownIncrease = isAttack ? CREATURE_PROPID_ATTACK_DAMAGE_INCREASE : CREATURE_PROPID_SKILL_DAMAGE_INCREASE;
        damage = AddPercent(damage, -defender.GetPropNum(CREATURE_PROPID_DAMAGE_REDUCTION));
        damage = AddPercent(damage, -defender.GetPropNum(ownReduction));
        damage = AddPercent(damage, attacker.GetPropNum(CREATURE_PROPID_DAMAGE_INCREASE) + attacker.GetPropNum(ownIncrease));

        if (attacker.IsPlayer())
            damage = FixedMath.Mul(damage, FixedMath.Create(attacker.Map.ServerManager.GetRand(950, 1050, RandomTag.General), 1000));
        if (FindExtraResultFunction(attacker.MapID) is { } extra) damage = extra(damage, attacker, defender, impact, skillId, critical);
        DamageLogic.SetDamageNew(impact, int.CreateSaturating(damage >> FixedMath.SHIFT_AMOUNT));
        return true;
    }

    /// <summary>
    /// Sets a map's function, or without a map id the global one. A map's function wins over the global one, and null removes it.
    /// </summary>
    public static void SetExtraResultFunction(ExtraResultFunction? function, long? mapId = null)
    {
        if (mapId is not { } uid) s_extraResultFunction = function;
        else if (function == null) ExtraResultFunctionDic.Remove(uid);
        else ExtraResultFunctionDic[uid] = function;
    }

    static ExtraResultFunction? FindExtraResultFunction(long? mapId) =>
        mapId is { } uid && ExtraResultFunctionDic.TryGetValue(uid, out var own) && CMapMgr.Get(uid) != null ? own : s_extraResultFunction;

    static long CampFactor(CCreature attacker, CCreature defender)
    {
        var attackingCamp = (CampDefine)attacker.GetPropNum(CREATURE_PROPID_CAMPID);
        var defendingCamp = (CampDefine)defender.GetPropNum(CREATURE_PROPID_CAMPID);
        return GetCampRelation(attackingCamp, defendingCamp) switch
        {
            CampRelation.Restraint => FactorRestraint,
            CampRelation.BeRestraint => FactorBeRestraint,
            _ => FixedMath.One,
        };
    }

    static long AddPercent(long damage, int percent) => damage * Math.Max(0, 100L + percent) / 100;
}
