/*
 * Runs on PropertyLogic's activation and take-back, but redirects the change from the holder to
 * the boss, whose id stays in the impact in between.
 */
namespace ZorvGame;

/// <summary>Raises the defence of the map's living boss while it lasts.</summary>
sealed class CImpact032 : PropertyLogic
{
    const int nAdddefence = 0;

    protected override (CreatureProp, AttrEffectType) Subject(CImpact impact) =>
        (CreatureProp.CREATURE_PROPID_RUNE_DEFENCE, AttrEffectType.Value);

    protected override int GetPropFirstValue(CImpact impact, CCreature me) => impact.GetImpactParam(nAdddefence);

    protected override void Apply(int amount, CImpact impact, CCreature me)
    {
        ref var receiver = ref new KeptChange(impact).Receivers;            // the boss's uid
        // The end looks up the kept id, not the current boss, so only the one that was raised is
        // lowered.
        var boss = impact.IsFadeOut() ? CMonsterMgr.Get(receiver, me.MapID) : CMonsterMgr.GetBoss(me.MapID);
        if (boss == null || boss.IsDie()) return;
        receiver = (int)boss.GetId();
        base.Apply(amount, impact, boss);
    }
}
