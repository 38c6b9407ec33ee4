namespace ZorvGame;

/// <summary>Fires once, when a hit would leave a creature below a share of its health.</summary>
abstract class ThresholdLogic : TriggerLogic
{
    protected const int HPThreshold = 0;

    const int BuffId = 1, EffectId = 2;

    /// <summary>The impact ends first, because the one that it applies may hurt, which would call it again.</summary>
    protected void Fire(CImpact impact, CCreature me, CCreature receiver, int level = 1)
    {
        me.ImpactOnImpactFadeOut(impact);
        Apply(impact.GetImpactParam(BuffId, level), impact, receiver);
        Show(impact, EffectId, receiver, level);
    }

    protected virtual void Apply(int impactId, CImpact impact, CCreature receiver) => AddCastersBuff(impactId, impact, receiver);
}
