using static ZorvGame.CreatureProp;

namespace ZorvGame;

/// <summary>Banks the holder's counter for logic 151, and empties it.</summary>
sealed class CImpact118 : CImpactLogic
{
    public override void onActive(CImpact impact, CCreature me)
    {
        me.SetPropNum(CREATURE_PROPID_NUMERIC_2, me.GetPropNum(CREATURE_PROPID_NUMERIC));
        me.SetPropNum(CREATURE_PROPID_NUMERIC, 0);
    }
}
