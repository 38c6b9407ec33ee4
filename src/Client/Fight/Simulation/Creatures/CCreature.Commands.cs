namespace ZorvGame;

// Input for a creature. A Send method only queues a frame message; in the next frame that message pushes a command.
abstract partial class CCreature
{
    /// <summary>Whether the creature takes input for moving and turning.</summary>
    public bool m_enableMoveLogic = true;

    /// <summary>The one command that waits until the creature may act: its own copy of a move or of a skill request.</summary>
    IFspCmdType? m_nextSkillCmd;
    CmdFspLogicMove? _queuedMove;
    CmdFspLogicSendSkill? _queuedSkill;

    /// <summary>The milliseconds that the queued command may still wait; 0 before its wait has begun.</summary>
    int m_nextActionTime;

    /// <summary>The milliseconds that a queued command may wait: 0 for ever, -1 not decided yet.</summary>
    protected int m_nextActionTimeMax = -1;

    public void SendMoveMessage(CmdFspLogicMove cmd) => SendMoveMessage(cmd.m_dir, cmd.m_moveDir);

    public void SendMoveMessage(Vector2d dir, MoveEnum moveEnum = MoveEnum.eFront)
    {
        if (m_enableMoveLogic) Send(new FspPlayerMove { m_dir = dir, m_moveEnum = moveEnum });
    }

    public void SendRotationMessage(CmdFspLogicRotation cmd) => SendRotationMessage(cmd.m_dir, cmd.m_direct, cmd.m_needRato);

    /// <summary>With isTurn, dir is the pair (cosine, sine) by which the facing turns.</summary>
    public void SendRotationMessage(Vector2d dir, bool isDirect, bool isTurn = false)
    {
        if (m_enableMoveLogic) Send(new FspPlayerRotation { m_dir = dir, m_isDirect = isDirect, m_needRota = isTurn });
    }

    public void SendStopMoveMessage()
    {
        if (!IsLimitMove()) Send(new FspPlayerMoveStop());
    }

    /// <summary>The message doesn't carry the command's start position.</summary>
    public void SendUseSkillMessage(CmdFspLogicSendSkill cmd) =>
        SendSkill(cmd.skillId, cmd.m_targetPos, cmd.m_dirPos, cmd.targetType, cmd.targetId);

    public void SendSkill(int skillId, Vector2d pos, Vector2d dir, CCreature? target) =>
        SendSkill(skillId, pos, dir, target?.GetClassId() ?? EThingType.THINGCLASS_NONE, target?.GetId() ?? 0);

    /// <summary>Acts on a command at once. Only the battle logic may call it; input from outside goes through the Send methods.</summary>
    public bool PushCommand(IFspCmdType cmd) => cmd switch
    {
        CmdFspLogicMove move => StartMove(move),
        CmdFspStopMove stop => StopMove(stop),
        CmdFspLogicRotation rotation => StartRotation(rotation),
        CmdFspLogicSendSkill skill => StartUseSkill(skill),
        CmdFspSendChargeSkill charge => StartSendChargeSkill(charge),
        CmdFspLogicCancelSkill => true,
        _ => false,
    };

    public bool StartMove(CmdFspLogicMove cmd)
    {
        if (!m_enableMoveLogic) return false;
        if (!IsLimitMove())
        {
            var hasEnd = cmd.m_pos is { x: > 0, y: > 0 };
            DoMove(WalkingSpeed(), 0, hasEnd ? CAlgoFP.CalcDir(cmd.m_pos, m_curPos) : cmd.m_dir, moveEnum: cmd.m_moveDir);
            SetEnd(hasEnd ? cmd.m_pos : Vector2d.zero);
        }
        else if (IsMaster() && !IsCanDoAction())
        {
            m_nextSkillCmd = (_queuedMove ??= new CmdFspLogicMove()).CopyFrom(cmd);
        }
        return true;
    }

    public bool StopMove(CmdFspStopMove cmd)
    {
        if (IsLimitMove()) return true;
        DoStop();
        StopMove();
        return true;
    }

    public bool StartRotation(CmdFspLogicRotation cmd)
    {
        SetDir(cmd.m_dir, cmd.m_isMove, keepViewDir: cmd.m_direct);
        return true;
    }

    /// <summary>Drops the queued command.</summary>
    public void ClearNextAction() => m_nextSkillCmd = null;

    /// <summary>Restarts the time limit of the queued command.</summary>
    public void ResetNextActionTime()
    {
        InitNextActionTime();
        if (m_nextActionTimeMax == -1) m_nextActionTimeMax = 0;
        m_nextActionTime = m_nextActionTimeMax;
    }

    /// <summary>A subclass sets m_nextActionTimeMax here.</summary>
    protected virtual void InitNextActionTime() { }

    void SendSkill(int skillId, Vector2d pos, Vector2d dir, EThingType targetType, long targetId) =>
        Send(new FspPlayerSkill
        {
            m_skillId = skillId, m_targetType = targetType, m_targetId = targetId,
            m_targetPos = pos, m_dirPos = dir
        });

    void Send(CreatureMessage message)
    {
        message.m_thingType = GetClassId();
        message.m_thingId = m_uId;
        message.m_thingMapId = MapID;
        Map.ServerManager.m_mgrFSP?.SendFSPLocal(message);
    }

    /// <summary>
    /// Queues a hero's request until he may act. It replaces the queued command, unless that is a request for his passive skill.
    /// </summary>
    void QueueSkill(CmdFspLogicSendSkill cmd)
    {
        if (this is not CPlayer hero) return;
        if (m_nextSkillCmd is CmdFspLogicSendSkill queued && queued.skillId == hero.FindSkillByIndex(SkillSlot.Passive)?.nSkillId) return;
        m_nextSkillCmd = (_queuedSkill ??= new CmdFspLogicSendSkill()).CopyFrom(cmd);
        ResetNextActionTime();
    }

    void TickQueuedCommand()
    {
        if (m_nextActionTime == 0) ResetNextActionTime();
        else
        {
            m_nextActionTime = Math.Max(m_nextActionTime - EGameFSP.clientFrameMsTime, 0);
            if (m_nextActionTime == 0) m_nextSkillCmd = null;
        }

        if (m_nextSkillCmd == null || !IsCanDoAction()) return;
        PushCommand(m_nextSkillCmd);
        m_nextSkillCmd = null;
    }
}
