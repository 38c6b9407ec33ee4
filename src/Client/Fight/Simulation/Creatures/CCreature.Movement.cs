using static ZorvGame.CmdFspEnum;
using static ZorvGame.DState;

namespace ZorvGame;

// What a creature is doing (nothing, moving or casting), and its own rules for moves.
abstract partial class CCreature
{
    /// <summary>Whoever can slide on does so after fewer blocked frames.</summary>
    const int MostBlockedFrames = 4;

    /// <summary>What the creature is doing: idle, move or send-skill. It keeps its value after the move or cast has stopped.</summary>
    public CmdFspEnum m_creatueLogic { get; private set; } = eFspIdle;
    public bool m_creatueLogicStopped { get; private set; } = true;

    /// <summary>The creature moves, and no skill drives it.</summary>
    public bool MovesByItself => m_beginMove && m_moveSkillId == 0;

    /// <summary>The creature walks along an obstacle that stands in its way.</summary>
    public bool IsSliding => MovesByItself && m_isBarrier && m_movedirPos != Vector2d.zero;

    /// <summary>
    /// The creature's way ends here: at a wall, along which nobody slides, or between obstacles that send it back and forth.
    /// </summary>
    public bool IsStuck => MovesByItself && m_isBarrier && (m_movedirPos == Vector2d.zero || BlockedFrames > MostBlockedFrames);

    /// <summary>No action is running that keeps another from starting.</summary>
    bool IsFreeToAct => CActionMgr.Instance.CanDoNextAction(this, 0);

    public void SetCreatureLogic(CmdFspEnum logic)
    {
        m_creatueLogic = logic;
        m_creatueLogicStopped = false;
    }

    public bool IsLimitMove() => CheckState(State_LimitMove) || CheckState(State_UnSealFlag) || CheckState(State_Faint) || !IsCanDoAction();

    /// <summary>A move that a skill drives starts even while the creature couldn't move by itself.</summary>
    public override bool DoMove(long speed, int skillId, Vector2d dir, bool isBarrier = false, int from = 0,
        MoveEnum moveEnum = MoveEnum.eFront)
    {
        if (IsDie() || (skillId == 0 && IsLimitMove())) return false;
        if (!m_creatueLogicStopped) StopCreatureLogic(abortive: m_creatueLogic != eFspMove);
        SetPaths(dir, skillId, speed, isBarrier, from, moveEnum);
        if (from is MoveOrigin.Pushed or MoveOrigin.KeepFacing) return true;
        InterruptAction();
        SetCreatureLogic(eFspMove);
        return true;
    }

    /// <summary>
    /// Walks straight to a point, or to the nearest free one, and stops when the gap is left. A speed of 0 means the creature's own.
    /// </summary>
    public void MoveTo(Vector2d target, long speed = 0, int from = 0, long gap = 0)
    {
        if (IsLimitMove()) return;
        if (speed < 1) speed = GetSpeed();
        var end = Map.FreePosNear(target);

        // Whoever slides along an obstacle goes on to its corner. Aimed anew at each call, he could turn back half-way for ever.
        if (!IsSliding) DoMove(speed, 0, CAlgoFP.CalcDir(end, m_curPos), from: from);
        else if (speed != m_moveSpeed) SetSpeed(speed);
        SetEnd(end, gap);
    }

    /// <summary>A move to an end point that a skill drives.</summary>
    public void MoveBySkill(int skillId, Vector2d dir, Vector2d end, long speed, int from)
    {
        if (DoMove(speed, skillId, dir, from: from)) SetEnd(end);
    }

    public void Teleport(Vector2d pos, int from)
    {
        BattleLog.RoutineWarning($"[{CurrentFrame}]CObjects::Teleport::from:{from}|ObjId:{m_uId}|pos{m_curPos.x}|{m_curPos.y}");
        StopMove();
        SetDir(CAlgoFP.CalcDir(pos, m_curPos));
        SetPos(pos);
        m_mtBase?.SetTeleport(true);
    }

    public override void DoStop() => DoIdle();

    /// <summary>Ends whatever the creature is doing, even a cast that can't be stopped otherwise.</summary>
    public bool DoIdle()
    {
        InterruptAction();
        if (!m_creatueLogicStopped) StopCreatureLogic(abortive: true);
        m_creatueLogic = eFspIdle;
        m_creatueLogicStopped = true;
        return true;
    }

    /// <summary>
    /// Ends the move or cast, unless an action is running that can't be stopped. With abortive, the creature also stops moving.
    /// </summary>
    public void StopCreatureLogic(bool abortive, bool isBarriar = false)
    {
        if (!IsFreeToAct) return;
        m_creatueLogicStopped = true;
        if (abortive && (isBarriar || m_creatueLogic is eFspMove or eFspSendSkill)) StopMove();
    }

    /// <summary>Ends a cast whose time is over. If it has let the creature walk on, that is a walk like any other again.</summary>
    public void FinishCast()
    {
        StopCreatureLogic(abortive: false);
        if (m_creatueLogicStopped && MovesByItself) SetCreatureLogic(eFspMove);
    }

    void InterruptAction()
    {
        if (!IsFreeToAct) CActionMgr.Instance.InterruptCurrentAction(this);
    }

    /// <summary>
    /// Returns whether the move goes on. A creature that slides along a barrier turns back to its own direction as soon as that is free.
    /// </summary>
    bool TickMove()
    {
        if (m_creatueLogic != eFspMove) return false;
        if ((CheckState(State_Faint) && m_moveSkillId == 0) || IsDie() || CheckState(State_LimitMove))
        {
            DoStop();
            StopMove();
            return false;
        }
        if (!m_isBarrier) return true;

        var step = StepLength;
        var wanted = m_moveTarget != Vector2d.zero ? CAlgoFP.CalcDir(m_moveTarget, m_curPos) : m_lastDirPos;
        if (Map.IsCanGo(wanted, m_curPos, m_curPos + wanted * step, out _, step)) DoMove(m_moveSpeed, m_moveSkillId, wanted);
        return true;
    }
}
