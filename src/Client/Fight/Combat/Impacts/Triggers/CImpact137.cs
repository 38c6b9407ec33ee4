namespace ZorvGame;

/// <summary>A guardian: gives an impact to the first allied hero whose health falls below a threshold, given in ten-thousandths.</summary>
sealed class CImpact137 : ThresholdLogic
{
    const int IncludeSelf = 3;

    public override void OnCreatureDamage(
        CImpact impact, CCreature me, CCreature defender, CCreature? attacker, ref int damage, int skillId, CImpact? damageImpact)
    {
        if (!defender.IsPlayer() || impact.GetCaster() is not { } guardian || !guardian.IsAlliedWith(defender)) return;
        var level = impact.GetLevel();
        if (defender == guardian && impact.GetImpactParam(IncludeSelf, level) != 1) return;
        if (FallsBelow(defender, damage, impact.GetImpactParam(HPThreshold, level))) Fire(impact, me, defender, level);
    }
}
