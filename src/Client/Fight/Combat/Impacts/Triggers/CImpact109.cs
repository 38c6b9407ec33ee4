namespace ZorvGame;

/// <summary>Gives the holder two impacts while he has a shield of CImpact121: on activation, at each interval, or both.</summary>
sealed class CImpact109 : TriggerLogic
{
    const int Mode = 0, BuffId = 1, BuffIdEnd = 2;

    public override void onActive(CImpact impact, CCreature me) => AddBuff(impact, me, ActiveMode.OnlyOnActive);

    protected override void OnIntervalOver(CImpact impact, CCreature me) => AddBuff(impact, me, ActiveMode.OnlyOnInterval);

    static void AddBuff(CImpact impact, CCreature me, ActiveMode moment)
    {
        if (!ActsAt(impact, Mode, moment) || !me.IsOwnShieldImpact()) return;
        for (var index = BuffId; index <= BuffIdEnd; index++)
            if (IsInTable(impact.GetImpactParam(index))) AddCastersBuff(impact.GetImpactParam(index), impact, me);
    }
}
