namespace ZorvGame;

/// <summary>The damage of logic 101, times the count that logic 118 has banked on the caster.</summary>
sealed class CImpact151 : CImpact101
{
    protected override long Amount(CImpact impact, CCreature? caster) =>
        base.Amount(impact, caster) * (caster?.GetPropNum(CreatureProp.CREATURE_PROPID_NUMERIC_2) ?? 0);
}
