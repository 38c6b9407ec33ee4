using static ZorvGame.eSkillLogic;

namespace ZorvGame;

/// <summary>
/// Makes the objects of one cast, one for each step of its show that needs one. Where ChangeUid is not called between two steps,
/// they share one object, and the later step's values win. Tables may rely on that.
/// </summary>
readonly ref struct SkillObjectFactory(CViewObject view, SkillCsvInfo row, SkillShowCsvData show, CCreature caster,
    Vector2d pos, Vector2d dir)
{
    /// <summary>The step of a curve that lands on the aim; the others land up to CurveScatter units away.</summary>
    const int AimedCurveStep = 2;
    const int CurveScatter = 3;

    static readonly SkillShowStepCsvData s_noStep = new();

    readonly ReadOnlySpan<SkillShowStepCsvData> _steps = BattleTables.SkillSteps(row.ShowId);
    readonly Vector2d _start = caster.GetTarDepParams(row.Id).m_startPosition;

    public CSkillObjectBase? Create()
    {
        if (!row.isFlySub) return Make(SkillBase, s_noStep, pos, dir);
        if (!row.isFlyDelaySub) return row.isBarrierSkill ? MakeBarrier() : MakeBullets();
        return show.showType switch
        {
            eSkillShowType.DelayBullet => MakeThrownBullet(),
            eSkillShowType.Curve => MakeCurves(),
            _ => Make(SkillFlyDeley, s_noStep, pos, dir),
        };
    }

    /// <summary>The step's speed in logic units; the table gives it in world units.</summary>
    static int SpeedOf(SkillShowStepCsvData step) => step.flySpeed * 2;

    CSkillObjectBase? MakeBarrier()
    {
        foreach (var step in _steps)
        {
            if (!step.server_needFly) continue;
            Make(SkillBarrier, step, pos, dir);
            break;
        }
        return null;
    }

    CSkillObjectBase? MakeBullets()
    {
        var chases = row.IsFlyReach;
        var count = 0;
        var start = chases ? caster.m_curPos : _start;
        CSkillObjectBase? last = null;
        foreach (var step in _steps)
        {
            if (chases ? step.server_needFly : count > 0) CSkillObjectMgr.ChangeUid(caster.MapID);
            if (!step.server_needFly) continue;
            view.AddMoveInfo();
            view.SetPos(caster.Map.ToWorldPos(start), count);
            var turn = Vector2d.CreateRotation((int)step.vAngle.Y);
            last = Make(chases ? skillReach : SkillFly, step, start, dir.Rotated(turn.x, turn.y), count, SpeedOf(step));
            count++;
        }
        return last;
    }

    /// <summary>Only the view flies; the object waits at the aim for as long as the flight takes.</summary>
    CSkillObjectBase? MakeThrownBullet()
    {
        var count = 0;
        foreach (var step in _steps)
        {
            if (!step.server_needFly) continue;
            ShowWarning(pos, dir);
            var seconds = FixedMath.Div(Vector2d.Distance(_start, pos), SpeedOf(step));
            var waiting = (CSkillObjectFlyDelay)Make(SkillFlyDeley, step, pos, dir, count);
            waiting.SetDelayTime(FixedMath.ToInt(seconds * 1000));
            count++;
        }
        return null;
    }

    CSkillObjectBase? MakeCurves()
    {
        for (var index = 0; index < _steps.Length; index++)
        {
            if (!_steps[index].server_needFly) continue;
            var point = pos;
            var heading = dir;
            if (index != AimedCurveStep)
            {
                CSkillObjectMgr.ChangeUid(caster.MapID);
                caster.Map.findRandomPos(ref point, CurveScatter);
                heading = CAlgoFP.CalcDir(point, _start);
            }
            ShowWarning(point, heading);
            Make(SkillFlyDeley, _steps[index], point, heading, index);
        }
        return null;
    }

    CSkillObjectBase Make(eSkillLogic kind, SkillShowStepCsvData step, Vector2d point, Vector2d heading, int index = 0, int speed = 0)
    {
        var skillObject = CSkillObjectMgr.Create(kind, CSkillObjectMgr.GetUid(caster.MapID), caster.MapID);
        var times = new SkillObjectTimes(
            caster.GetAcceleratedTime(step.startTime), caster.GetAcceleratedTime(step.endTime),
            caster.GetAcceleratedTime(show.lifeTime), step.stayTime);
        skillObject.Init(view, row, caster, point, heading, speed, times, index);
        if (skillObject.IsOnMap) skillObject.UpdateZone();
        else caster.Map.Enter(skillObject);
        return skillObject;
    }

    void ShowWarning(Vector2d point, Vector2d heading) => caster.Map.AddEffectLst(
        BattleOutput.Views.CreateEffect(row.ChargeShowId, caster.Map.ToWorldPos(point), CMap.ToWorldWay(heading),
            row.DelayTime * 0.001f, row.Radius));
}
