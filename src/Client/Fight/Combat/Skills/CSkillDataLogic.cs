using static ZorvGame.SystemMessageKey;

namespace ZorvGame;

/// <summary>
/// Carries out a cast that has been accepted. This file starts it; CSkillDataLogic.Hits.cs hits its targets. A subclass decides
/// which of the data row's impacts go to whom.
/// </summary>
abstract partial class CSkillDataLogic
{
    /// <summary>The data row's parameters from this index on are impacts for the caster, at the start of the cast.</summary>
    const int FirstOwnImpact = 4;

    /// <summary>Checks that a living target is of the side that the skill is meant for. A request without one passes.</summary>
    public static bool IsConditionSatisfied(in Cast cast)
    {
        if (cast.Row.ClickType == eSelect_Targe.Select_Self) return true;
        if (cast.Request.GetTargetObj() is not { } target || target.IsDie())
        {
            cast.Request.m_errCode = SYSMSG_InvalidTarget;
            return true;
        }
        return cast.Caster.IsAlliedWith(target) == cast.Row.TargetingSelfCamp
            || cast.Request.Refuse(cast.Row.TargetingSelfCamp ? SYSMSG_InvalidTargetMustFriend : SYSMSG_InvalidTargetIsFriend);
    }

    /// <summary>A new view for a show, which the caller must release. Null, with a log line, if the show has no row.</summary>
    public static CViewObject? GetMtSkillbase(int showId)
    {
        if (BattleTables.SkillShow(showId) is { } show) return BattleOutput.Views.CreateSkillView(show.showType);
        BattleLog.Info($"找不到表现的技能:{showId}");
        return null;
    }

    /// <summary>A skill with a charge time only gives the caster his own impacts, and never hits.</summary>
    public void StartCharging(in Cast cast)
    {
        if (cast.Data.ChargeTime > 0) EffectOnUnitOnceBefore(cast);
        else if (!StartLaunching(cast)) return;
        cast.Request.m_errCode = SYSMSG_OK;
    }

    /// <summary>A skill without a show row does nothing, and still counts as cast.</summary>
    public bool StartLaunching(in Cast cast)
    {
        var caster = cast.Caster;
        var row = cast.Row;
        caster.SetActionTime(row.ActionTime);
        using var view = new SkillViewHold(GetMtSkillbase(row.ShowId));
        if (view.View == null) return true;
        if (!CActionMgr.Instance.RegisterInstantActionForSkill(view.View, caster, row)) return false;

        var skillObject = CreateSkillObject(cast, view.View);
        cooldownProcess(cast);
        if (!row.isFlySub) ActivateOnce(skillObject, cast);
        EffectOnUnitOnceBefore(cast);

        if (!Client.IsFreeAim || !row.isEneterShoot) caster.SetDir(cast.Request.m_direction, keepViewDir: !Client.IsFreeAim);
        return true;
    }

    /// <summary>A channel hits only with its ticks.</summary>
    public static bool StartChanneling(in Cast cast)
    {
        var caster = cast.Caster;
        var row = cast.Row;
        if (cast.Data.ChannelTime < 1)
        {
            BattleLog.Error($"CSkillDataLogic::startChanneling 技能 {row.Id} 引导是0，不合法！");
            return cast.Request.Refuse(SYSMSG_ERROR);
        }
        EffectOnUnitOnceBefore(cast);
        caster.SetActionTime(row.ActionTime);
        using var view = new SkillViewHold(GetMtSkillbase(row.ShowId));
        if (view.View == null) return false;

        CreateSkillObject(cast, view.View);
        int interval = caster.GetAcceleratedTime(row.ChargesOrInterval), delay = caster.GetAcceleratedTime(row.DelayTime);
        if (!CActionMgr.Instance.RegisterChannelActionForSkill(view.View, caster, row, cast.Data.ChannelTime, interval, delay))
            return false;
        cooldownProcess(cast);
        cast.Request.m_errCode = SYSMSG_OK;
        caster.SetDir(cast.Request.m_direction, keepViewDir: true);
        return true;
    }

    /// <summary>Applies the impacts of one hit on one target.</summary>
    public abstract void EffectOnUnitOnce(in Cast cast, CCreature target, bool critical);

    /// <summary>Works out an impact's damage, if it has any, and puts it on the receiver in the caster's name.</summary>
    protected static void Apply(in Cast cast, int impactId, CCreature receiver, bool critical)
    {
        using var impact = CImpactMgr.Create(impactId, cast.SkillId, cast.Caster);
        if (impact == null) return;
        Combat.GetResultImpact(cast.Caster, receiver, impact, cast.SkillId, critical);
        RegisterImpactEvent(receiver, cast.Caster, impact, critical);
    }

    protected static void RegisterImpactEvent(CCreature receiver, CCreature sender, CImpact impact, bool critical)
    {
        if (critical) impact.MarkCriticalFlag();
        sender.Map.RegisterImpactEvent(receiver, sender, impact);
    }

    static void EffectOnUnitOnceBefore(in Cast cast)
    {
        for (var index = FirstOwnImpact; index < cast.Data.Param.Count; index++)
            Apply(cast, cast.Data.Param[index], cast.Caster, critical: false);
    }

    static CSkillObjectBase? CreateSkillObject(in Cast cast, CViewObject view) =>
        cast.Info.m_skillObject = CSkillObjectMgr.CreateSkillObject(view, cast.Row, cast.Caster, cast.Request.m_targetPosition,
            cast.Request.m_direction);

    static void cooldownProcess(in Cast cast) => cast.Caster.SetCooldown(cast.Row.CdId, Math.Max(cast.Data.CdTime, cast.Row.ActionTime));
}
