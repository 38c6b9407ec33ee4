namespace ZorvGame;

/// <summary>
/// Gives the holder one pair of impacts if at least half of his side's heroes are of one HeroRPGType, and otherwise another pair.
/// </summary>
sealed class CImpact105 : TriggerLogic
{
    const int HeroRPGType = 0;

    public override void onActive(CImpact impact, CCreature me)
    {
        var first = CPlayerMgr.IsTheMostHeroRPGType(impact.GetImpactParam(HeroRPGType), me.getCampId(), me.MapID) ? 1 : 3;
        AddBuffs(impact, me, me, first, last: first + 1);
    }
}
