using static ZorvGame.CreatureProp;
using static ZorvGame.SystemMessageKey;

namespace ZorvGame;

// The creature's part in a cast: its checks, its costs and its state. CSkillMgr runs the skill itself.
abstract partial class CCreature
{
    /// <summary>How far ahead of its caster a straight bullet starts, in logic units.</summary>
    public const int MuzzleDistance = 2;

    const int ShortestShootCombat = 500;

    public static bool IsUltimateSkill(int skillId) => BattleTables.Skill(skillId) is { isCostEnergy: true };

    /// <summary>
    /// False if the creature is busy; a hero then queues the request. True says nothing about the cast's success. A request that reaches
    /// a hero after the battle has been decided is dropped, or it would break off his cheer.
    /// </summary>
    public bool StartUseSkill(CmdFspLogicSendSkill cmd)
    {
        if (IsPlayer() && Map.IsDecided) return false;

        // The cast may kill a monster whose death skill reuses this command, so nothing is read from it afterwards.
        var skillId = cmd.skillId;
        if (!CanUseSkillNow(skillId))
        {
            QueueSkill(cmd);
            return false;
        }

        var row = BattleTables.Skill(skillId);
        var targetPos = cmd.m_targetPos == Vector2d.zero ? m_curPos : cmd.m_targetPos;
        var startPos = m_curPos;
        if (skillId == BattleIds.SkillStartingAtTarget) startPos = targetPos;
        else if (cmd.m_startPos != Vector2d.zero) startPos = cmd.m_startPos;
        else if (row is { FiresBullets: true, IsFlyReach: false }) startPos += cmd.m_dirPos * MuzzleDistance;
        var target = CThingMgr.GetCreature(cmd.targetType, cmd.targetId, MapID);
        var dir = cmd.m_dirPos;
        if (IsMaster()) BattleOutput.Panels.SetFirstJoyStick();

        var level = 1;
        if (IsPlayer() && skillGetSkill(skillId, 0) is { } skill)
        {
            level = skill.mSkillLevel;
            if (row is { isCostEnergy: true }) SetPropNum(CREATURE_PROPID_ENERGY, 0);
        }
        var result = DoUseSkill(skillId, level, target, startPos, targetPos, dir);
        if (result == SYSMSG_OK && this is CMonster monster && monster.GetRageSkillId() == skillId)
            monster.m_AiMonster?._triggerRage = true;
        return true;
    }

    /// <summary>Shows the warning effect of a skill on the ground.</summary>
    public bool StartSendChargeSkill(CmdFspSendChargeSkill cmd)
    {
        if (BattleTables.Skill(cmd.skillId) is not { } row) return true;
        var pos = cmd.m_startPos / CMap.UnitsPerWorldUnit;
        Map.AddEffectLst(BattleOutput.Views.CreateEffect(row.ChargeShowId, pos, cmd.m_dirPos,
            GetAcceleratedTime(row.DelayTime) * 0.001f, row.Radius));
        return true;
    }

    /// <summary>Whether the creature is free to start a skill. The AI asks with the id 0 for any skill.</summary>
    public bool CanUseSkillNow(int skillId) =>
        GetActionTime() < 1
            ? CActionMgr.Instance.CanDoNextAction(this, skillId)
            : BattleTables.Skill(skillId) is { CanBeStopBySkill: true };

    /// <summary>Whether a stun, a silence or blindness keeps the creature from using a skill.</summary>
    public SystemMessageKey skillCanUseThisSkillInThisStatus(int skillId)
    {
        if (skillId == -1 || BattleTables.Skill(skillId) is not { } row) return SYSMSG_ERROR;
        if (row.Faint && CheckState(DState.State_Faint)) return SYSMSG_CannotUseByFaint;
        if (row.Silent && (CheckState(DState.State_Silent) || CheckState(DState.State_UnSealFlag))) return SYSMSG_CannotUseBySilent;
        if (CheckState(DState.State_Blind) && GetSkillIndexBySkillId(skillId) == 0) return SYSMSG_CannotUseByBlind;
        return SYSMSG_OK;
    }

    public SystemMessageKey DoUseSkill(int skillId, int level, CCreature? target, Vector2d startPos, Vector2d targetPos, Vector2d dir)
    {
        if (BattleTables.Skill(skillId) is not { } row)
        {
            BattleLog.Error($"CCreature::doUseSkill找技能ID = {skillId}，对应的配置");
            return SYSMSG_ERROR;
        }
        var status = skillCanUseThisSkillInThisStatus(skillId);
        if (status != SYSMSG_OK) return status;

        // The way up to an enemy stops before him. Along an obstacle, it would lead the caster out of reach again.
        var leavesReach = IsSliding && m_moveGap > 0;
        if (!row.NotForceAction || leavesReach) StopCreatureLogic(abortive: true);
        if (!CSkillMgr.ProcessSkillRequest(this, skillId, level, target, startPos, targetPos, dir))
            return GetTarDepParams(skillId).m_errCode;

        Map.SkillCast?.Invoke(this, row);
        if (IsPlayer() && !PayForSkill(row)) return SYSMSG_BulletNotEnough;
        if (IsMaster())
        {
            if (!row.isEneterShoot) LeaveShootCombat(resetSpeed: true);
            else if (CMonsterMgr.GetBoss(MapID)?.IsDie() != true) EnterShootCombat(Math.Max(row.ActionTime, ShortestShootCombat));
            FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.CameraEvent, Boxed.Of(skillId), MapID);
        }

        // An instant skill is over at once; only a channel leaves the creature casting.
        SetCreatureLogic(CmdFspEnum.eFspSendSkill);
        FinishCast();
        return SYSMSG_OK;
    }

    public virtual void OnCastSkillSuccess(int skillId)
    {
        ImpactOnCastSkillSuccess(skillId);
        if (IsUltimateSkill(skillId)) BroadcastOnCastUltimateSkillSuccess(skillId);
    }

    public void OnEffectTargets(List<CCreature> targets, int skillId)
    {
        foreach (var target in targets) ImpactOnEffectTarget(target, skillId);
        ImpactOnSkillEffect(skillId);
    }

    public virtual void BroadcastOnCastUltimateSkillSuccess(int skillId) { }

    public virtual void OnPlayerCastUltimateSkill(CPlayer caster, int skillId) => ImpactOnPlayerCastUltimateSkill(caster, skillId);

    /// <summary>
    /// Takes a hero's bullets and gives him energy. False for a controlled hero without bullets, whose skill has gone off anyway.
    /// </summary>
    bool PayForSkill(SkillCsvInfo row)
    {
        if (row.CostBulletNum > 0)
        {
            if (IsMaster() && GetBulletNum() < 1) return false;
            AddPropNum(CREATURE_PROPID_BULLETNUM, -row.CostBulletNum);
        }
        AddPropNum(CREATURE_PROPID_ENERGY, Math.Max(row.GainEnergyNum, 0));
        return true;
    }
}
