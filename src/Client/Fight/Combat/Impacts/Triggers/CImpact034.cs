namespace ZorvGame;

/// <summary>
/// A hero's hit may raise one of his properties permanently. His quality row gives the chance
/// (HPAdditional) and the amount (AtkAdditional).
/// </summary>
sealed class CImpact034 : TriggerLogic
{
    const int AttrType = 0, EffectId = 1;

    public override void onDamageTarget(CImpact impact, CCreature me, CCreature target, ref int damage, int skillId)
    {
        if (QualityRow(me) is not { } row || !Holds(row.HPAdditional, me, range: 100)) return;
        me.AddPropNum((CreatureProp)impact.GetImpactParam(AttrType), row.AtkAdditional);
        Show(impact, EffectId, me);
    }
}
