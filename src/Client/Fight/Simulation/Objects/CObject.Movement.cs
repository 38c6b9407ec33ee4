namespace ZorvGame;

// Objects move in straight runs: a direction, a speed and perhaps an end point. There is no pathfinding.
abstract partial class CObject
{
    /// <summary>A move whose step is at most 1/100 of a unit ends.</summary>
    const long SmallestStep = FixedMath.One / 100;

    /// <summary>The world height at which bullets fly.</summary>
    public const float FlyingHeight = 1;

    public bool m_beginMove;
    public Vector2d m_movedirPos;

    /// <summary>Logic units a second.</summary>
    public long m_moveSpeed;

    /// <summary>Where the move ends; zero for a move without end.</summary>
    public Vector2d m_moveTarget;

    /// <summary>How far before its end point the move ends. Zero means exactly there.</summary>
    public long m_moveGap;

    /// <summary>Called when the move reaches its end point, and dropped when it stops.</summary>
    public MoveCallBack? m_moveCallBack;

    /// <summary>The skill that drives the move, or 0.</summary>
    public int m_moveSkillId;
    public MoveEnum m_moveEnum;

    /// <summary>Who started the move; see MoveOrigin.</summary>
    public int m_from;

    /// <summary>The move is sliding along a barrier, or stuck at a wall.</summary>
    public bool m_isBarrier;

    /// <summary>The direction of the move before its last slide.</summary>
    public Vector2d m_lastDirPos;

    /// <summary>A flag that the caller who started the move may set. Each new move clears it.</summary>
    public bool m_reachPos;

    /// <summary>For how many frames in a row the way has been blocked. At an inner corner it is two, one for each side.</summary>
    protected int BlockedFrames { get; private set; }

    /// <summary>Bullets fly over walls and barriers.</summary>
    bool IsFlying => IsFlySkill() || IsFlyReach();

    /// <summary>How far the present speed goes in one frame.</summary>
    protected long StepLength => FixedMath.Mul(m_moveSpeed, EGameFSP.clientFrameScLongTime);

    /// <summary>Starts a move by the object's own rules. False if it refuses.</summary>
    public virtual bool DoMove(long speed, int skillId, Vector2d dir, bool isBarrier = false, int from = 0,
        MoveEnum moveEnum = MoveEnum.eFront) =>
        true;

    /// <summary>Called whenever a move ends.</summary>
    public virtual void DoStop() { }

    /// <summary>Starts a move, or changes the one under way, without any check. Its end point and callback stay.</summary>
    public void SetPaths(Vector2d dir, int skillId, long speed, bool isBarrier = false, int from = 0, MoveEnum moveEnum = MoveEnum.eFront)
    {
        m_from = from;
        m_reachPos = false;
        var walksOn = m_moveSkillId != 0 && skillId == 0;           // until now a skill has moved him, which may have shown no steps
        m_moveSkillId = skillId;
        m_isBarrier = isBarrier;
        SetSpeed(speed);
        m_movedirPos = dir;
        SetDir(dir, isMove: true, from: from);
        if (IsPlayer()) m_mtBase?.SetBarrier(isBarrier, m_index);
        if (IsCreature() && (!m_beginMove || walksOn || moveEnum != m_moveEnum))
        {
            m_moveEnum = moveEnum;
            m_mtBase?.DoCmd(ViewCommands.Move(
                dir.ToVector3(),
                moveEnum,
                BattleOutput.Panels.isPressShooting,
                animate: m_beginMove || from != MoveOrigin.Pushed,
                isSprint: !m_beginMove && from == MoveOrigin.Sprint));
        }
        m_beginMove = true;
    }

    public void SetSpeed(long speed, bool resetAni = false)
    {
        m_moveSpeed = speed;
        m_mtBase?.SetSpeed(FixedMath.ToFloat(speed) / CMap.UnitsPerWorldUnit, m_index, resetAni);
    }

    /// <summary>
    /// Turns the object and its view. The facing stays for a zero direction, and for a move of the controlled hero, who keeps
    /// looking where he aims. The view's direction of movement is set in any case, unless keepViewDir says otherwise.
    /// </summary>
    public void SetDir(Vector2d dir, bool isMove = false, bool keepViewDir = false, int from = 0, bool directRotation = false)
    {
        var isWalking = isMove && from != MoveOrigin.Sprint;
        if (dir != Vector2d.zero && from != MoveOrigin.KeepFacing && !(isWalking && IsMaster()))
        {
            m_dirPos = dir;
            if (this is not CPlayer hero) m_mtBase?.DoCmd(ViewCommands.Rotation(dir.ToVector3(), directRotation));
            else if (hero.m_isRobot || !isWalking) m_mtBase?.DoCmd(ViewCommands.Rotation(dir.ToVector3(), direct: false));
        }
        if (!keepViewDir) m_mtBase?.SetDir(dir.ToVector3(), m_index);
    }

    /// <summary>Gives the move under way an end point, or takes it away with the zero point.</summary>
    public void SetEnd(Vector2d end, long gap = 0)
    {
        m_moveTarget = end;
        m_moveGap = gap;
    }

    public void StopMove()
    {
        DoStop();
        m_moveCallBack = null;
        m_from = 0;
        m_moveSkillId = 0;
        m_isBarrier = false;
        m_beginMove = false;
        SetEnd(Vector2d.zero);
        if (IsCreature()) m_mtBase?.DoCmd(CmdFspStopMove.Shared);
    }

    /// <summary>Moves the object without a check. Without a view it keeps its old zone.</summary>
    public virtual void SetPos(Vector2d pos)
    {
        m_curPos = pos;
        if (m_mtBase == null) return;
        m_newPos = Map.ToWorldPos(pos);
        CalcY();
        m_mtBase.SetPos(m_newPos, m_index);
        UpdateZone();
        CheckArea();
    }

    /// <summary>Advances the move by one frame. A frame in which the way is blocked only turns the move.</summary>
    public void EnterFrameMove()
    {
        if (!m_beginMove) return;
        var step = StepLength;
        if (step <= SmallestStep && m_from != MoveOrigin.Pushed)
        {
            StopMove();
            return;
        }

        var arrives = m_moveTarget != Vector2d.zero && Vector2d.Distance(m_moveTarget, m_curPos) <= step + m_moveGap;
        var next = arrives && m_moveGap == 0 ? m_moveTarget : m_curPos + m_movedirPos * step;
        if (!IsFlying && !Map.IsCanGo(m_movedirPos, m_curPos, next, out var slide, step))
        {
            m_lastDirPos = m_movedirPos;
            BlockedFrames = m_isBarrier ? BlockedFrames + 1 : 1;
            DoMove(m_moveSpeed, m_moveSkillId, CAlgoFP.CalcDir(slide), isBarrier: true, MoveOrigin.Slide);
            return;
        }

        BlockedFrames = 0;
        SetPos(next);
        if (!arrives) return;
        m_moveCallBack?.Invoke();
        StopMove();
    }

    void CalcY()
    {
        if (IsFlying) m_newPos.Y = FlyingHeight;
    }
}
