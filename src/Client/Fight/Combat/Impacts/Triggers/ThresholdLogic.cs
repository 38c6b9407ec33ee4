namespace ZorvGame;

/// <summary>Fires once, when a hit would leave a creature below a share of its health.</summary>
abstract class ThresholdLogic : TriggerLogic
{
    protected const int HPThreshold = 0;

    const int BuffId = 1, EffectId = 2;

    /// <summary>
    /// Ends the impact and then applies the other. In the other order, damage from the applied impact would fire this one again.
    /// </summary>
    protected void Fire(CImpact impact, CCreature me, CCreature receiver, int level = 1)
    {
        me.ImpactOnImpactFadeOut(impact);
        Apply(impact.GetImpactParam(BuffId, level), impact, receiver);
        Show(impact, EffectId, receiver, level);
    }

    protected virtual void Apply(int impactId, CImpact impact, CCreature receiver) => AddCastersBuff(impactId, impact, receiver);
}
