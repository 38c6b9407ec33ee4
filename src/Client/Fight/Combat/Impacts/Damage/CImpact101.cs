namespace ZorvGame;

/// <summary>Damage from a share of a property of the attacker, or of the defender unless PropFrom is 0. The defence lessens it.</summary>
class CImpact101 : DamageLogic
{
    const int Ratio = 0, Prop = 1, PropFrom = 2;

    public override long GetBaseDamage(CImpact impact, CCreature attacker, CCreature defender, int skillId, SkillDataCsvInfo data)
    {
        var level = attacker.GetSkillLvBySkillId(impact.m_skillId);
        var source = impact.GetImpactParam(PropFrom, level) != 0 ? defender : attacker;
        var ratio = FixedMath.Create(impact.GetImpactParam(Ratio, level), CombatConst.NUMERICAL_RATIO);
        var (attack, defence) = Strengths(attacker, defender);
        var getsThrough = FixedMath.Div(attack, attack + FixedMath.Mul(Combat.FactorM, defence));
        return FixedMath.Mul(ratio * source.GetPropNum((CreatureProp)impact.GetImpactParam(Prop, level)), getsThrough);
    }
}
