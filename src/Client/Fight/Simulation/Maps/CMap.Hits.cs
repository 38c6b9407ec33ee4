namespace ZorvGame;

// The map passes hits, impacts and damage on to the creatures. The card battle's map also records them.
partial class CMap
{
    /// <summary>How long a skill's hit holds an ordinary monster, in milliseconds.</summary>
    const int HitHoldTime = 600;

    /// <summary>Called for each cast that has succeeded, for debug displays and tests.</summary>
    public Action<CCreature, SkillCsvInfo>? SkillCast { get; set; }

    /// <summary>Called for each impact that reaches a creature, before the impact acts.</summary>
    public Action<CImpact>? ImpactReceived { get; set; }

    public bool RegisterBeSkillEvent(CSkillObjectBase? skillObject, CCreature receiver, CCreature? sender)
    {
        if (receiver.IsMaster()) BattleOutput.Panels.SetFirstJoyStick();
        OnBeSkillEvent(skillObject, receiver, sender);
        return true;
    }

    public virtual void OnBeSkillEvent(CSkillObjectBase? skillObject, CCreature receiver, CCreature? sender)
    {
        if (skillObject == null) return;
        if (receiver.getCampId() != CCreature.NoSide)
        {
            if (!receiver.IsPlayer() && !receiver.IsBoss() && !receiver.IsCanDestroyPoliceCar())
            {
                receiver.SetActionTime(HitHoldTime);
                receiver.DoStop();
            }
            if (!receiver.isUnbreakable()) skillObject.BeHit(receiver);
        }
        if (receiver.IsMaster() && !receiver.isFriend(sender)) BattleOutput.Panels.ShowWarning(1);
    }

    /// <summary>Puts an impact on a creature in a sender's name. False only for an impact without logic.</summary>
    public bool RegisterImpactEvent(CCreature? receiver, CCreature? sender, CImpact impact)
    {
        if (impact.GetLogic() == null) return false;
        if (sender != null)
        {
            impact.SetCaster(sender);
            if (sender.IsPlayer()) impact.MarkCreateByPlayerFlag();
        }
        receiver?.ImpactRegisterImpact(impact);
        return true;
    }

    /// <summary>Lets every hero's impacts see a damage before it is dealt, and change it.</summary>
    public void BroadCastCreatureDamageEvent(ref int damage, CCreature? attacker, CCreature defender, CImpact? impact, int skillId)
    {
        foreach (var hero in CPlayerMgr.All(MapId)) hero.ReceiveMapCreatureDamageEvent(ref damage, attacker, defender, impact, skillId);
    }

    public virtual void OnPlayerCastUltimateSkillSucess(CPlayer caster, int skillId)
    {
        foreach (var hero in CPlayerMgr.All(MapId))
            if (!hero.IsDie()) hero.OnPlayerCastUltimateSkill(caster, skillId);
    }

    public virtual void OnDamageEvent(int damage, CCreature? caster, CCreature target, CImpact? impact, int skillId)
    {
        Review.NoteDamage(damage, caster, target, skillId);
        if (caster is CPlayer hero && target.IsRealBoss() && CurrentBoss?.IsDie() != false && CPlayerMgr.IsTheBestPlayer(hero, MapId))
            CurrentBoss = (CMonster)target;
    }

    public virtual void OnCauseCureEvent(int cure, CCreature caster, CCreature target, int skillId, CImpact? impact) { }

    public virtual void LogPlayerPropChanged(CPlayer hero, CreatureProp prop, int newValue, int oldValue) { }

    public virtual void LogRandom(int value, int min, int max, int tag) { }
}
