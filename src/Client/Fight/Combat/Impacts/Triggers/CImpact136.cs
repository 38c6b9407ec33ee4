namespace ZorvGame;

/// <summary>The holder's hit may be scaled by a ratio. Chance and ratio are in ten-thousandths.</summary>
sealed class CImpact136 : TriggerLogic
{
    const int CRTProbability = 0, CRTRatio = 1, EffectId = 2;

    public override void onDamageTarget(CImpact impact, CCreature me, CCreature target, ref int damage, int skillId)
    {
        if (!Holds(impact.GetImpactParam(CRTProbability, impact.GetLevel()), me)) return;
        damage = int.CreateSaturating((long)damage * impact.GetImpactParam(CRTRatio) / CombatConst.NUMERICAL_RATIO);
        Show(impact, EffectId, me);
    }
}
