namespace ZorvGame;

/// <summary>
/// The behaviour that all impacts of one logic id share. It has no state; what must last is kept in CImpact.m_ownParams. In every
/// hook, me is the creature that holds the impact. A subclass's constants index its row's parameters,
/// or m_ownParams if they begin with Own.
/// </summary>
abstract class CImpactLogic
{
    /// <summary>The value of a PropFrom parameter that means the caster; any other means the holder.</summary>
    const int FromCaster = 1;

    /// <summary>Applies an impact on behalf of another, with that one's skill. Does nothing for no id, or if the sender has left.</summary>
    public static void CreateImpactByImpact(int impactId, CImpact source, CCreature? sender, CCreature receiver)
    {
        if (sender == null) return;
        using var impact = CImpactMgr.Create(impactId, source.m_skillId, sender);
        if (impact == null) return;
        impact.m_skillId = source.m_skillId;
        if (source.m_skillDataId != -1) impact.m_skillDataId = source.m_skillDataId;
        Combat.GetResultImpact(sender, receiver, impact, impact.m_skillId, critical: false);
        sender.Map.RegisterImpactEvent(receiver, sender, impact);
    }

    /// <summary>Lengthens a timed impact by a percentage, unless it is endless.</summary>
    public static void refixContinuanceByRate(CImpact impact, int rate)
    {
        if (impact.m_continuance > 0 && impact.IsOvertimed())
            impact.m_continuance = int.CreateSaturating(impact.m_continuance * (rate + 100L) * 0.01);
    }

    /// <summary>One frame of a timed impact. The last interval still fires in the frame in which the duration ends.</summary>
    public void EnterFrame(CImpact impact, CCreature me)
    {
        if (!specialHeartbeatCheck(impact, me)) me.ImpactOnImpactFadeOut(impact);
        else if (impact.Row.IsInterval) IntervalCalc(impact, me);
        if (!impact.IsFadeOut()) ContinuanceCalc(impact, me);
    }

    public virtual bool IsShieldImpact() => false;

    public virtual void onActive(CImpact impact, CCreature me) { }

    public virtual void onFadeOut(CImpact impact, CCreature me) { }

    /// <summary>The holder is hit. It runs after his shield property has absorbed damage, and before his health drops.</summary>
    public virtual void onDamage(CImpact impact, CCreature me, CCreature? attacker, ref int damage, int skillId, CImpact? damageImpact) { }

    /// <summary>The holder hits somebody. It runs after the target's own impacts have changed the damage.</summary>
    public virtual void onDamageTarget(CImpact impact, CCreature me, CCreature target, ref int damage, int skillId) { }

    /// <summary>Anybody on the map is hit. It is called only for the impacts of heroes.</summary>
    public virtual void OnCreatureDamage(
        CImpact impact, CCreature me, CCreature defender, CCreature? attacker, ref int damage, int skillId, CImpact? damageImpact)
    {
    }

    public virtual void onCure(CImpact impact, CCreature me, CCreature? caster, ref int cure, int skillId, CImpact? cureImpact) { }

    public virtual void onCureTarget(CImpact impact, CCreature me, CCreature target, ref int cure, int skillId) { }

    public virtual void onEnergyChanged(CImpact impact, CCreature me) { }

    public virtual void onKillPlayer(CImpact impact, CCreature me, CPlayer victim) { }

    /// <summary>The holder has begun to cast a skill.</summary>
    public virtual void OnCastSkill(CImpact impact, CCreature me, int skillId) { }

    /// <summary>Any hero has cast his ultimate. It is called only for the impacts of living heroes.</summary>
    public virtual void onPlayerCastUltimateSkill(CImpact impact, CCreature me, CPlayer caster, int skillId) { }

    /// <summary>A skill of the holder has reached a target.</summary>
    public virtual void OnEffectTarget(CImpact impact, CCreature me, CCreature target, int skillId) { }

    /// <summary>A skill of the holder has reached all its targets.</summary>
    public virtual void OnSkillEffect(CImpact impact, CCreature me, int skillId) { }

    protected virtual void OnIntervalOver(CImpact impact, CCreature me) { }

    /// <summary>Asked each frame; false ends the impact.</summary>
    protected virtual bool specialHeartbeatCheck(CImpact impact, CCreature me) => true;

    /// <summary>A property of the caster or of the holder, as a PropFrom parameter says. That of a caster who has left is 0.</summary>
    protected static long SourceProp(CImpact impact, CCreature me, int propFrom, CreatureProp prop) =>
        (propFrom == FromCaster ? impact.GetCaster() : me)?.GetPropNum(prop) ?? 0;

    /// <summary>
    /// Reads parameters 0 to 3 at the impact's level: whose property, which one, a share of it in ten-thousandths, and a flat amount.
    /// </summary>
    protected static int ShareOfProp(CImpact impact, CCreature me)
    {
        const int PropFrom = 0, PropId = 1, PropRatioValue = 2, PropABSValue = 3;
        var level = impact.GetLevel();
        var value = SourceProp(impact, me, impact.GetImpactParam(PropFrom, level), (CreatureProp)impact.GetImpactParam(PropId, level));
        return int.CreateSaturating(impact.GetImpactParam(PropABSValue, level)
            + impact.GetImpactParam(PropRatioValue, level) * value / CombatConst.NUMERICAL_RATIO);
    }

    /// <summary>The quality row of a hero's third skill; null for a monster.</summary>
    protected static PlayerQualityCsvData? QualityRow(CCreature creature) =>
        creature is CPlayer hero
            ? BattleTables.HeroQuality(hero.GetHeroID(), CPlayerMgr.GetSkill3Index(), hero.GetSkillLvByIndex(SkillSlot.Reload) + 1)
            : null;

    /// <summary>Without a bind point, the effect plays at the model's position.</summary>
    protected static void PlayEffect(int effectId, CCreature creature, SBindPont.eBindType bindPoint = default)
    {
        if (effectId != 0 && creature.m_mtBase is { } view) BattleOutput.Views.CreateEffect(effectId, view, (int)bindPoint);
    }

    static void ContinuanceCalc(CImpact impact, CCreature me)
    {
        if (impact.m_continuance == CImpact.Endless) return;
        if (impact.m_continuanceElapsed <= impact.m_continuance)
        {
            impact.m_continuanceElapsed += EGameFSP.clientFrameMsTime;
            return;
        }
        impact.m_fadeResult = FadeOutResult.Time;
        me.ImpactOnImpactFadeOut(impact);
    }

    /// <summary>Fires at most once a frame. What is left over counts toward the next interval.</summary>
    void IntervalCalc(CImpact impact, CCreature me)
    {
        var period = Math.Max(impact.Row.Interval, EGameFSP.clientFrameMsTime);
        impact.m_intervalElapsed += EGameFSP.clientFrameMsTime;
        if (impact.m_intervalElapsed < period) return;
        impact.m_intervalElapsed -= period;
        OnIntervalOver(impact, me);
    }
}
