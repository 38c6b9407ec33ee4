namespace ZorvGame;

/// <summary>Gives the holder an impact when his health first falls below a threshold, given in ten-thousandths.</summary>
sealed class CImpact133 : ThresholdLogic
{
    public override void onDamage(CImpact impact, CCreature me, CCreature? attacker, ref int damage, int skillId, CImpact? damageImpact)
    {
        if (FallsBelow(me, damage, impact.GetImpactParam(HPThreshold, impact.GetLevel()))) Fire(impact, me, me);
    }
}
