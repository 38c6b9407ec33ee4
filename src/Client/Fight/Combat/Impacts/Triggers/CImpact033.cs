namespace ZorvGame;

/// <summary>Gives the holder an impact, without sender or skill, when his health first falls below a percentage.</summary>
sealed class CImpact033 : ThresholdLogic
{
    public override void onDamage(CImpact impact, CCreature me, CCreature? attacker, ref int damage, int skillId, CImpact? damageImpact)
    {
        if (FallsBelow(me, damage, impact.GetImpactParam(HPThreshold), whole: 100)) Fire(impact, me, me);
    }

    protected override void Apply(int impactId, CImpact impact, CCreature receiver)
    {
        using var buff = CImpactMgr.Create(impactId);
        if (buff != null) receiver.Map.RegisterImpactEvent(receiver, null, buff);
    }
}
