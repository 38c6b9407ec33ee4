namespace ZorvGame;

/// <summary>The damage of CImpact101, times the count that CImpact118 has stored on the caster.</summary>
sealed class CImpact151 : CImpact101
{
    protected override long Amount(CImpact impact, CCreature? caster) =>
        base.Amount(impact, caster) * (caster?.GetPropNum(CreatureProp.CREATURE_PROPID_NUMERIC_2) ?? 0);
}
