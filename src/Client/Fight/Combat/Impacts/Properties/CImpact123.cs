namespace ZorvGame;

/// <summary>Burns the holder's energy on activation and at each interval. The caster may steal a share of it.</summary>
sealed class CImpact123 : CImpactLogic
{
    const int PropFirstValue = 0, PropIntervalValue = 1;

    public override void onActive(CImpact impact, CCreature me) => Burn(PropFirstValue, impact, me);

    protected override void OnIntervalOver(CImpact impact, CCreature me) => Burn(PropIntervalValue, impact, me);

    static void Burn(int amountIndex, CImpact impact, CCreature me) =>
        me.OnEnergyBurn(impact.GetImpactParam(amountIndex, impact.GetLevel()), impact.GetCaster());
}
