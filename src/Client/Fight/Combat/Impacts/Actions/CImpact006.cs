namespace ZorvGame;

/// <summary>
/// A hero leaps toward where his skill was aimed, for as long as the impact lasts. At his speed, the whole way would
/// take twice parameter 0 in milliseconds.
/// </summary>
sealed class CImpact006 : CImpactLogic
{
    const int LeapTime = 0;
    const int Scatter = 3;

    public override void onActive(CImpact impact, CCreature me)
    {
        if (!me.IsPlayer() || me.IsDie()) return;
        var aim = me.GetTarDepParams(impact.m_skillId).m_targetPosition;
        var dir = CAlgoFP.CalcDir(aim, me.m_curPos);
        var landing = aim;
        if (!me.Map.FindFreePosBefore(ref landing, dir, [2, 5, 9]) && !me.Map.findRandomPos(ref landing, Scatter)) return;

        var speed = FixedMath.Div(Vector2d.Distance(me.m_curPos, landing), FixedMath.Create(2L * impact.GetImpactParam(LeapTime), 1000));
        me.SetState(DState.State_Jump, true);
        me.DoMove(speed, impact.m_skillId, dir, from: MoveOrigin.Pushed);
    }

    public override void onFadeOut(CImpact impact, CCreature me)
    {
        me.SetState(DState.State_Jump, false);
        me.SetSpeed(me.GetSpeed());
        me.StopMove();
    }
}
