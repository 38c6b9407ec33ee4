namespace ZorvGame;

/// <summary>A splash: gives an impact to the creatures around each target that a listed skill of the holder reaches.</summary>
sealed class CImpact110 : TriggerLogic
{
    const int BuffId = 1, IsTargetingSelfCamp = 2, Range = 3, InculdeTarget = 4;

    public override void OnEffectTarget(CImpact impact, CCreature me, CCreature target, int skillId)
    {
        if (!IsListed(impact, skillId)) return;
        var impactId = impact.GetImpactParam(BuffId, impact.GetLevel());
        if (!CImpactMgr.IsId(impactId)) return;
        using var around = TargetList.Rent();
        var radius = FixedMath.Create(impact.GetImpactParam(Range));
        me.Map.Scan(new TScanAeSkill(me, around, target.m_curPos, radius, impact.GetImpactParam(IsTargetingSelfCamp) == 1));
        foreach (var creature in around)
            if (creature != target || impact.GetImpactParam(InculdeTarget) == 1) AddCastersBuff(impactId, impact, creature);
    }
}
