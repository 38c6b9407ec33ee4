namespace ZorvGame;

/// <summary>Changes a property on activation and at each interval, and takes it all back. A bonus is given in ten-thousandths.</summary>
class CImpact115 : PropertyLogic
{
    protected override (CreatureProp, AttrEffectType) Subject(CImpact impact) => SubjectAt(impact, impact.GetLevel());

    protected override int GetPropFirstValue(CImpact impact, CCreature me) =>
        InThousandths(impact.GetImpactParam(PropFirstValue, impact.GetLevel()), impact);

    protected override void OnIntervalOver(CImpact impact, CCreature me)
    {
        ChangeProp(InThousandths(impact.GetImpactParam(PropIntervalValue, impact.GetLevel()), impact), impact, me);
        PlayEffect(BattleIds.ImpactTickEffect, me);
    }
}
