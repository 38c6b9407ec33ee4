namespace ZorvGame;

/// <summary>An aura: gives an impact to a list of creatures, on activation, at each interval, or both.</summary>
sealed class CImpact102 : TriggerLogic
{
    const int BuffId = 0, Mode = 1;

    public override void onActive(CImpact impact, CCreature me) => AddBuff(impact, me, ActiveMode.OnlyOnActive);

    protected override void OnIntervalOver(CImpact impact, CCreature me) => AddBuff(impact, me, ActiveMode.OnlyOnInterval);

    static void AddBuff(CImpact impact, CCreature me, ActiveMode moment)
    {
        if (ActsAt(impact, Mode, moment)) AddCastersBuffToList(impact.GetImpactParam(BuffId), impact, me, level: 1);
    }
}
