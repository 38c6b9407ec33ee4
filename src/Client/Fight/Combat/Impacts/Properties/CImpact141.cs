namespace ZorvGame;

/// <summary>Raises one property by a share of another plus a flat amount, while it lasts.</summary>
sealed class CImpact141 : PropertyLogic
{
    const int EffectPropId = 4;

    protected override (CreatureProp, AttrEffectType) Subject(CImpact impact) =>
        ((CreatureProp)impact.GetImpactParam(EffectPropId, impact.GetLevel()), AttrEffectType.Value);

    protected override int GetPropFirstValue(CImpact impact, CCreature me) => ShareOfProp(impact, me);
}
