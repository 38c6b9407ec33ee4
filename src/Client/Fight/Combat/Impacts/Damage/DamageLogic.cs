using static ZorvGame.CreatureProp;

namespace ZorvGame;

/// <summary>Deals the damage that Combat has stored in the impact: on activation, and the same again at each interval.</summary>
abstract class DamageLogic : CImpactLogic
{
    const int OwnDamage = 0;

    public static int GetDamageNew(CImpact impact) => impact.m_ownParams[OwnDamage];

    public static void SetDamageNew(CImpact impact, int damage) => impact.m_ownParams[OwnDamage] = damage;

    /// <summary>The fixed-point damage before the rules of Combat.</summary>
    public abstract long GetBaseDamage(CImpact impact, CCreature attacker, CCreature defender, int skillId, SkillDataCsvInfo data);

    public override void onActive(CImpact impact, CCreature me)
    {
        if (me.IsDie()) return;
        var caster = impact.GetCaster();
        me.OnDamage(int.CreateSaturating(Amount(impact, caster)), caster, impact.IsCriticalHit(), impact.m_skillId, impact);
    }

    protected override void OnIntervalOver(CImpact impact, CCreature me) => onActive(impact, me);

    protected virtual long Amount(CImpact impact, CCreature? caster) => GetDamageNew(impact);

    /// <summary>Both as fixed-point numbers.</summary>
    protected static (long Attack, long Defence) Strengths(CCreature attacker, CCreature defender) =>
        (FixedMath.Create(attacker.GetPropNum(CREATURE_PROPID_RUNE_ATTACK)),
            FixedMath.Create(defender.GetPropNum(CREATURE_PROPID_RUNE_DEFENCE)));
}
