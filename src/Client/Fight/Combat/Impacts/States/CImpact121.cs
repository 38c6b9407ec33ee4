namespace ZorvGame;

/// <summary>
/// A shield apart from the shield property, sized by a share of a property plus a flat amount. It ends when it is used up.
/// </summary>
sealed class CImpact121 : CImpactLogic
{
    const int OwnShieldValue = 0;

    public static int GetShieldValue(CImpact impact) => impact.m_ownParams[OwnShieldValue];

    public override bool IsShieldImpact() => true;

    public override void onActive(CImpact impact, CCreature me) => impact.m_ownParams[OwnShieldValue] = ShareOfProp(impact, me);

    public override void onDamage(CImpact impact, CCreature me, CCreature? attacker, ref int damage, int skillId, CImpact? damageImpact)
    {
        var absorbed = Math.Min(damage, GetShieldValue(impact));
        damage -= absorbed;
        impact.m_ownParams[OwnShieldValue] -= absorbed;
        if (GetShieldValue(impact) == 0) me.ImpactOnImpactFadeOut(impact);
    }
}
