namespace ZorvGame;

/// <summary>Plays an effect at a bind point of the holder.</summary>
sealed class CImpact018 : CImpactLogic
{
    const int EffectId = 0, EffectBindType = 1;

    public override void onActive(CImpact impact, CCreature me) =>
        PlayEffect(impact.GetImpactParam(EffectId), me, (SBindPont.eBindType)impact.GetImpactParam(EffectBindType));
}
