namespace ZorvGame;

/// <summary>
/// Starts, ticks and ends the actions of casts. An instant action is over at once; only a channel keeps its creature busy.
/// </summary>
sealed class CActionMgr
{
    const int ShortestChannel = 200;

    static readonly CChannelAction m_ChannelAction = new();
    static readonly CmdFspSendChargeSkill s_warning = new();

    public static CActionMgr Instance { get; } = new();

    /// <summary>Whether no channel is running, or the skill may cut into one. The skill id 0 only asks the former.</summary>
    public bool CanDoNextAction(CCreature creature, int skillId) =>
        creature.m_actionLogic == null || creature.m_actionParams.m_continuance < 1
            || BattleTables.Skill(skillId) is { CanBeStopBySkill: true };

    public bool isPerformingTheSpecificSkill(CCreature creature, int skillId) => creature.m_actionLogic != null
        && creature.m_actionParams.m_skillId == skillId;

    public bool RegisterInstantActionForSkill(CViewObject view, CCreature creature, SkillCsvInfo row)
    {
        if (!Replace(creature, row, null)) return false;
        if (row.Id == BattleIds.NearestTargetSkill && creature.IsMaster())
            creature.GetSkillInfo(BattleIds.SkillEndedByNearestTargetSkill).m_skillObject?.Destory();
        broadcastUnitStartInstantAction(view, creature, row, CObject.FlyingHeight);
        return true;
    }

    /// <summary>The first tick comes after the delay. A duration or an interval that is too short is corrected, with an error.</summary>
    public bool RegisterChannelActionForSkill(CViewObject view, CCreature creature, SkillCsvInfo row, int continuance,
        int interval, int delay)
    {
        if (!Replace(creature, row, m_ChannelAction)) return false;
        if (continuance < ShortestChannel) BattleLog.Error($"[registerChannelActionForSkill] skill {row.Id} 的持续时间{continuance}无效！必须大于0.5秒");
        if (interval < EGameFSP.clientFrameMsTime)
            BattleLog.Error($"[registerChannelActionForSkill] skill {row.Id} 的引导间隔时间{interval}无效！必须大于0.5秒");

        var action = creature.m_actionParams;
        action.m_continuance = Math.Max(continuance, ShortestChannel);
        action.m_interval = Math.Max(interval, EGameFSP.clientFrameMsTime);
        action.m_skillId = row.Id;
        action.m_intervalElapsed = delay;
        action.m_firstCallBack = true;
        Announce(view, creature, row, CObject.FlyingHeight, MonsterUid(creature));
        return true;
    }

    /// <summary>
    /// Tells the view of the cast, and shows the skill's warning on the ground. The height is that of its bullets, in world units.
    /// </summary>
    public void broadcastUnitStartInstantAction(CViewObject view, CCreature creature, SkillCsvInfo row, float height)
    {
        Announce(view, creature, row, height, monsterUid: 0);
        if (row.ChargeShowId < 1) return;
        var request = creature.GetTarDepParams(row.Id);
        s_warning.skillId = row.Id;
        s_warning.m_startPos = request.m_targetPosition.ToVector3();
        s_warning.m_dirPos = request.m_direction.ToVector3();
        creature.PushCommand(s_warning);
    }

    /// <summary>One frame of a casting creature. False if it has no channel, or is dead.</summary>
    public bool OnHeartBeat(CCreature creature)
    {
        if (creature.m_actionLogic is not { } channel || creature.IsDie()) return false;
        var action = creature.m_actionParams;
        var serial = action.Serial;
        if (!channel.Heartbeat(action)) InterruptCurrentAction(creature);
        else if (action.Serial == serial && action.m_continuance < 1) CurrentActionFinished(creature);
        return true;
    }

    public void InterruptCurrentAction(CCreature creature)
    {
        BreakOffView(creature);
        if (creature.m_creatueLogic == CmdFspEnum.eFspSendSkill)
        {
            CheckInterruptCastProgress(creature.m_actionParams);
            creature.StopCreatureLogic(abortive: true);
        }
        resetForNextAction(creature);
    }

    /// <summary>Whatever a channel shows ends with it.</summary>
    static void BreakOffView(CCreature creature)
    {
        if (creature.m_actionLogic == null) return;
        if (creature.GetSkillInfo(creature.m_actionParams.m_skillId).m_skillObject?.m_mtBase is { } view)
            BattleOutput.Views.BreakOffSkill(view);
        (creature as CMonster)?.m_AiMonster?.EndWarnings();
    }

    static void CurrentActionFinished(CCreature creature)
    {
        if (creature.m_creatueLogic == CmdFspEnum.eFspSendSkill) creature.FinishCast();
        resetForNextAction(creature);
    }

    static void resetForNextAction(CCreature creature)
    {
        if (creature.m_actionLogic != null) creature.GetTarDepParams(creature.m_actionParams.m_skillId).Cleanup();
        creature.m_actionParams.Cleanup();
        creature.m_actionLogic = null;
    }

    /// <summary>Takes down the cast bar of a skill that shows one.</summary>
    static void CheckInterruptCastProgress(CActionParams action)
    {
        if (BattleTables.Skill(action.m_skillId) is { isShowCastProgress: true })
            FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.BossCastInterrupt, Boxed.Of(MonsterUid(action.m_actor)),
                action.m_actor.MapID);
    }

    static long MonsterUid(CCreature creature) => creature.IsMonster() ? creature.GetId() : 0;

    static void Announce(CViewObject view, CCreature creature, SkillCsvInfo row, float bulletHeight, long monsterUid)
    {
        var request = creature.GetTarDepParams(row.Id);
        var map = creature.Map;
        var cmd = ViewCommands.SendSkill;
        cmd.m_endPos = map.ToWorldPos(request.m_targetPosition);
        if (row.FiresBullets) cmd.m_endPos.Y = bulletHeight;
        cmd.m_startPos = map.ToWorldPos(request.m_startPosition) with { Y = cmd.m_endPos.Y };
        cmd.m_dirPos = request.m_direction.ToVector3();
        cmd.skillId = row.ShowId;
        cmd.m_m_protectAnimaTime = row.ActionTime;
        cmd.m_creatureId = monsterUid;
        cmd.m_casterMt = creature.m_mtBase;
        cmd.m_casterHid = creature.GetHId();
        cmd.m_targetHid = request.GetTargetObj()?.GetHId() ?? 0;
        cmd.m_canFocus = creature.getCampId() == CCreature.PlayerSide && map.IsCardMap();
        view.DoCmd(cmd);
    }

    /// <summary>Replaces the running action, without the clean-up that InterruptCurrentAction does.</summary>
    bool Replace(CCreature creature, SkillCsvInfo row, CChannelAction? behaviour)
    {
        if (!CanDoNextAction(creature, row.Id)) return false;
        if (creature.m_actionParams.m_skillId != row.Id) BreakOffView(creature);            // a repeated skill has its new view already
        creature.m_actionParams.Cleanup();
        creature.m_actionLogic = behaviour;
        return true;
    }
}
