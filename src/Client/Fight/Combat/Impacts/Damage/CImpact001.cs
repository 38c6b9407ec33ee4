namespace ZorvGame;

/// <summary>Damage from attack against defence, times the skill's damage factor, plus a flat amount.</summary>
sealed class CImpact001 : DamageLogic
{
    /// <summary>The own parameter that ends the impact at its next tick when it is 1.</summary>
    public const int IdxBreak = 1;

    const int IdxDamage = 0;

    public override long GetBaseDamage(CImpact impact, CCreature attacker, CCreature defender, int skillId, SkillDataCsvInfo data)
    {
        var (attack, defence) = Strengths(attacker, defender);
        var core = attack < defence
            ? FixedMath.Mul(FixedMath.Mul(Combat.FactorX, attack), Combat.FactorY)
            : FixedMath.Mul(Combat.FactorX, attack - defence + FixedMath.Mul(defence, Combat.FactorY));
        return FixedMath.Mul(core, FixedMath.Create(data.GetDamageFactorBySkillLv(attacker.GetSkillLvBySkillId(skillId)), 100));
    }

    protected override long Amount(CImpact impact, CCreature? caster) => base.Amount(impact, caster) + impact.GetImpactParam(IdxDamage);

    protected override bool specialHeartbeatCheck(CImpact impact, CCreature me) => impact.m_ownParams[IdxBreak] != 1;
}
