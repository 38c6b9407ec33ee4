using static ZorvGame.TargetType;

namespace ZorvGame;

// The four moments at which a skill hits: its launch, a channel tick, a bullet's arrival and a delayed hit.
abstract partial class CSkillDataLogic
{
    /// <summary>One tick of a channel. Only the first tick runs the skill's movement logic.</summary>
    public void activateEachTick(in Cast cast, bool isFirstTick)
    {
        cast.Info.m_skillState = false;
        using var targets = TargetList.Rent();
        if (!CalculateTargetList(cast, targets)) return;
        Hit(cast, cast.Info.m_skillObject, targets, isFirstTick ? cast.Info.GetLogic() : null, cast.Request.m_targetPosition, isTick: true);
    }

    /// <summary>A bullet has reached a creature.</summary>
    public void ActivateOnceFly(CSkillObjectBase skillObject, in Cast cast, CCreature target)
    {
        if (BeginFlyHit(cast) is not { } movement) return;
        using var targets = TargetList.Rent();
        targets.Add(target);
        Hit(cast, skillObject, targets, movement, skillObject.m_curPos);
    }

    /// <summary>A delayed hit strikes the area around its object.</summary>
    public void ActivateOnceFlyDelay(CSkillObjectBase skillObject, in Cast cast)
    {
        if (BeginFlyHit(cast) is not { } movement) return;
        using var targets = TargetList.Rent();
        ScanUnitForTarget(cast, skillObject.m_curPos, targets);
        Hit(cast, skillObject, targets, movement, skillObject.m_curPos);
    }

    static CSkillLogic? BeginFlyHit(in Cast cast)
    {
        cast.Info.m_skillState = false;
        var movement = CLogicMgr.GetSkillLogic((int)cast.Row.LogicId);
        if (movement == null) BattleLog.Error($"fly回调找不到制定的技能逻辑{(int)cast.Row.LogicId}");
        return movement;
    }

    /// <summary>Returns whether there is a target.</summary>
    static bool CalculateTargetList(in Cast cast, TargetList targets)
    {
        var request = cast.Request;
        switch (cast.Row.TargetingLogic)
        {
            case Target_AeAroundSelf:
                request.m_targetPosition = cast.Caster.m_curPos;
                ScanUnitForTarget(cast, request.m_targetPosition, targets);
                break;
            case Target_SpecificUnit:
                if (request.GetTargetObj() is { } target) targets.Add(target);
                break;
            case Target_AeAroundUnit:
                if (request.GetTargetObj() is { } centre) ScanUnitForTarget(cast, centre.m_curPos, targets);
                break;
            case Target_AeAroundPosition:
                ScanUnitForTarget(cast, request.m_targetPosition, targets);
                break;
            default:
                cast.Caster.Map.CalculateTargetList(cast.Caster, targets, cast.Row.TargetingLogic, cast.Row.TargetingSelfCamp);
                break;
        }
        return targets.Count > 0;
    }

    static void ScanUnitForTarget(in Cast cast, Vector2d centre, TargetList targets) =>
        cast.Caster.Map.Scan(new TScanAeSkill(cast.Caster, targets, centre, FixedMath.Create(cast.Row.Radius), cast.Row.TargetingSelfCamp)
        {
            len = cast.Row.MaxRange,
            angle = cast.Row.Angle,
        });

    /// <summary>Takes one random draw for each target that is not a friend.</summary>
    static bool CriticalHitThisTarget(CCreature caster, CCreature target) =>
        !caster.isFriend(target) && Combat.isCriticalHit(caster, caster.Map.ServerManager.GetRand(0, 1000, RandomTag.CriticalHit));

    void ActivateOnce(CSkillObjectBase? skillObject, in Cast cast)
    {
        using var targets = TargetList.Rent();
        if (!CalculateTargetList(cast, targets)) return;
        var effectPos = cast.Row.ClickType == eSelect_Targe.Select_Dir ? cast.Request.m_direction : cast.Request.m_targetPosition;
        Hit(cast, skillObject, targets, cast.Info.GetLogic(), effectPos);
    }

    /// <summary>
    /// Keep the order of the steps, because each draws random numbers: all critical hits, then the movement, then each target's damage.
    /// </summary>
    void Hit(in Cast cast, CSkillObjectBase? skillObject, TargetList targets, CSkillLogic? movement, Vector2d effectPos,
        bool isTick = false)
    {
        var caster = cast.Caster;
        foreach (var target in targets)
        {
            caster.Map.RegisterBeSkillEvent(skillObject, target, caster);
            targets.Criticals.Add(CriticalHitThisTarget(caster, target));
        }
        if (isTick) movement?.onServerActivateEachTick(cast, targets, effectPos);
        else movement?.onServerActivateOnce(cast, targets, effectPos);
        for (var i = 0; i < targets.Count; i++) EffectOnUnitOnce(cast, targets[i], targets.Criticals[i]);
        caster.OnEffectTargets(targets, cast.SkillId);
    }
}
