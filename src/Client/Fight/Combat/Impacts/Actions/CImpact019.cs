namespace ZorvGame;

/// <summary>
/// A charge: at each interval the holder runs at the target of his skill, and hits the enemies around him with that skill's impacts.
/// </summary>
sealed class CImpact019 : CImpactLogic
{
    /// <summary>The radius of the hits, in whole units.</summary>
    const int Range = 1;

    /// <summary>The holder stops this many units before his target, or further back if that point is blocked.</summary>
    const int Gap = 6, WideGap = 13;
    const int Scatter = 5;

    public override void onActive(CImpact impact, CCreature me)
    {
        OnIntervalOver(impact, me);

        // Reflected damage may have killed the holder, and so have ended the impact already.
        if (!impact.IsFadeOut()) me.SetState(DState.State_Jump, true);
    }

    public override void onFadeOut(CImpact impact, CCreature me) => me.SetState(DState.State_Jump, false);

    protected override void OnIntervalOver(CImpact impact, CCreature me)
    {
        if (impact.m_skillId < 1) return;
        DoMove(impact.m_skillId, me);

        using var targets = TargetList.Rent();
        var centre = me.m_curPos;
        me.Map.Scan(new TScanAeSkill(me, targets, centre, FixedMath.Create(impact.GetImpactParam(Range))));
        if (targets.Count == 0 || Cast.Resume(me, impact.m_skillId, out var cast) is not { } logic) return;
        cast.Info.GetLogic()?.onServerActivateOnce(cast, targets, centre);
        foreach (var target in targets)
        {
            me.Map.RegisterBeSkillEvent(cast.Info.m_skillObject, target, me);
            logic.EffectOnUnitOnce(cast, target, critical: false);
        }
    }

    static void DoMove(int skillId, CCreature me)
    {
        var request = me.GetTarDepParams(skillId);
        if (request.GetTargetObj() is not { } target || Vector2d.Distance(target.m_curPos, me.m_curPos) <= FixedMath.Create(Gap)) return;
        var dir = CAlgoFP.CalcDir(target.m_curPos, me.m_curPos);
        var end = target.m_curPos;
        if (!me.Map.FindFreePosBefore(ref end, dir, [Gap, WideGap]))
        {
            end = request.m_targetPosition;
            if (!me.Map.findRandomPos(ref end, Scatter)) return;
        }
        me.StopMove();
        me.MoveBySkill(skillId, dir, end, me.GetSpeed(), MoveOrigin.Pushed);
    }
}
