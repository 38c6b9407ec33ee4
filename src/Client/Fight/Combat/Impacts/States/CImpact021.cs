namespace ZorvGame;

/// <summary>Sets the shield property to a share of the maximum health, given in thousandths, and to 0 at the end.</summary>
sealed class CImpact021 : CImpactLogic
{
    const int ShieldValue = 0;

    public override void onActive(CImpact impact, CCreature me)
    {
        long thousandths = impact.GetSkillLvValue(impact.GetImpactParam(ShieldValue));
        me.SetPropNum(CreatureProp.CREATURE_SHIELD, int.CreateSaturating(thousandths * me.GetMaxHP() / CombatConst.CREATURE_PROP_RATIO));
    }

    public override void onFadeOut(CImpact impact, CCreature me) => me.SetPropNum(CreatureProp.CREATURE_SHIELD, 0);
}
