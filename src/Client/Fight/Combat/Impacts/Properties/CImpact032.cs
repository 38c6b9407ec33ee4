namespace ZorvGame;

/// <summary>Raises the defence of the map's living boss while it lasts.</summary>
sealed class CImpact032 : PropertyLogic
{
    const int nAdddefence = 0;

    /// <summary>The uid of the boss who got the change, or 0.</summary>
    const int OwnBoss = OwnFree;

    protected override (CreatureProp, AttrEffectType) Subject(CImpact impact) =>
        (CreatureProp.CREATURE_PROPID_RUNE_DEFENCE, AttrEffectType.Value);

    protected override int GetPropFirstValue(CImpact impact, CCreature me) => impact.GetImpactParam(nAdddefence);

    protected override void Apply(int amount, CImpact impact, CCreature me)
    {
        var boss = impact.IsFadeOut() ? CMonsterMgr.Get(impact.m_ownParams[OwnBoss], me.MapID) : CMonsterMgr.GetBoss(me.MapID);
        if (boss == null || boss.IsDie()) return;
        impact.m_ownParams[OwnBoss] = (int)boss.GetId();
        base.Apply(amount, impact, boss);
    }
}
