using static ZorvGame.CreatureProp;

namespace ZorvGame;

/// <summary>Moves the holder's counter (CREATURE_PROPID_NUMERIC) into the second counter, where CImpact151 reads it.</summary>
sealed class CImpact118 : CImpactLogic
{
    public override void onActive(CImpact impact, CCreature me)
    {
        me.SetPropNum(CREATURE_PROPID_NUMERIC_2, me.GetPropNum(CREATURE_PROPID_NUMERIC));
        me.SetPropNum(CREATURE_PROPID_NUMERIC, 0);
    }
}
