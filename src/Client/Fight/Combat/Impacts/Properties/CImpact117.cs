namespace ZorvGame;

/// <summary>
/// Changes a property of all living heroes of the holder's side, by an amount that grows with the number of heroes of one HeroRPGType. A
/// hero who is dead when the impact ends keeps the change.
/// </summary>
sealed class CImpact117 : PropertyLogic
{
    const int BasicVal = 2, HeroRPGType = 3, RatioVal = 4;

    protected override int GetPropFirstValue(CImpact impact, CCreature me)
    {
        var count = CPlayerMgr.GetHeroCountByRPGType(impact.GetImpactParam(HeroRPGType), me.getCampId(), me.MapID);
        return InThousandths(impact.GetImpactParam(BasicVal) + impact.GetImpactParam(RatioVal) * count, impact);
    }

    protected override void Apply(int amount, CImpact impact, CCreature me)
    {
        ref var receivers = ref new KeptChange(impact).Receivers;           // one bit for each hero, by his place in the registry
        var bit = 1;
        foreach (var hero in CPlayerMgr.All(me.MapID))
        {
            // The change is taken back only from those who got it.
            var isReceiver = impact.IsFadeOut() ? (receivers & bit) != 0 : !me.isEnemyCamp(hero);
            if (isReceiver && !hero.IsDie())
            {
                receivers |= bit;
                base.Apply(amount, impact, hero);
            }
            bit <<= 1;
        }
    }
}
