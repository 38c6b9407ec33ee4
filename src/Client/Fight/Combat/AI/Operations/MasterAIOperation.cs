using System.Numerics;
using Client.Common.Containers;
using static ZorvGame.AIOperation;

namespace ZorvGame;

/// <summary>Runs the scripted operations of the controlled hero: one serial queue, and any number of parallel groups beside it.</summary>
sealed class MasterAIOperation(CMasterPlayer mPlayer, CAiMasterPlayer ai)
{
    /// <summary>After a turn of more degrees than this, the companions change sides.</summary>
    const float AboutTurn = 150;

    const int FullEnergy = 1000;

    readonly OperationQueue _serial = new();

    /// <summary>
    /// The parallel groups, keyed by the operation with which they start. An empty group stays here and keeps its last wait.
    /// </summary>
    readonly Dictionary<Operation, OperationQueue> _groups = [];

    /// <summary>The groups that start whenever a serial operation does.</summary>
    readonly Dictionary<Operation, List<Operation>> ForceParallelQueueWaitOperation = [];

    Vector2 mAiPatrolOriginPos;

    /// <summary>Called before each operation runs, for debug displays and tests.</summary>
    public Action<Operation>? Starting { get; set; }

    bool HasArrived => ai.mForceMoveToPos == null;

    FSPRandom Random => mPlayer.Map.ServerManager.Context.random;

    public void SendQueueSerialOperation(List<Operation> operations) => _serial.Add(operations);

    public void DealParallelQueue(Dictionary<Operation, List<Operation>> groups)
    {
        foreach (var (leader, operations) in groups)
        {
            if (leader.Kind == None) _groups.GetOrCreate(leader).Add(operations);
            else ForceParallelQueueWaitOperation[leader] = operations;
        }
    }

    public void Update(int frameIndex)
    {
        QueueUpdate(frameIndex);
        ParallelQueueUpdate(frameIndex);
    }

    /// <summary>Stops the battle until the player casts the ultimate.</summary>
    public void PauseWithFullEnergy()
    {
        mPlayer.Map.ServerManager.PauseOrResume(true, isForce: false, PauseHolder.Ultimate);
        mPlayer.SetPropNum(CreatureProp.CREATURE_PROPID_ENERGY, FullEnergy);
    }

    static OperationWait After(float seconds, int frameIndex) => new(frameIndex + (int)(seconds / EGameFSP.clientFrameScTime));

    void QueueUpdate(int frameIndex)
    {
        if (_serial.TakeDue(frameIndex, HasArrived) is not { } operation) return;
        if (ForceParallelQueueWaitOperation.TryGetValue(operation, out var parallel)) _groups.GetOrCreate(operation).Add(parallel);
        var wait = Run(operation, frameIndex);

        // The queue keeps its last wait. If that was for a walk, it also waits for a walk that the group starts.
        if (operation.Kind == StartParallel)
        {
            _groups.GetOrCreate(operation).Wait = default;
            wait = _serial.Wait;
        }

        // Operations that are sent later don't wait for the last one of this list.
        _serial.Wait = _serial.Count > 0 ? wait : default;
    }

    /// <summary>A parallel group waits for times, but not for walks.</summary>
    void ParallelQueueUpdate(int frameIndex)
    {
        foreach (var group in _groups.Values)
            if (group.TakeDue(frameIndex, hasArrived: true) is { } operation) group.Wait = Run(operation, frameIndex);
    }

    OperationWait Run(Operation operation, int frameIndex)
    {
        Starting?.Invoke(operation);
        var mapId = mPlayer.MapID;
        var isOn = operation.First == 1;
        switch (operation.Kind)
        {
            case Time: return After(operation.Least, frameIndex);
            case RandTime: return After(Random.Range(operation.Least, operation.Most), frameIndex);
            case MasterMove:
                CMonsterMgr.ClearShieldInScene(mapId);
                CPlayerMgr.ClearNextAction(mapId);
                return Walk(operation.Point, operation.Sprints);
            case MasterPatrol: return Walk(RandCircleleAreaPoint(operation));
            case MasterPatrolReset: return Walk(mAiPatrolOriginPos);
            case SetPatrolOrigin: mAiPatrolOriginPos = operation.Point; break;
            case SetDir: Turn(Vector2d.FromHeading(operation.First)); break;
            case CameraPerspective: BattleOutput.Views.SetPerspective(isOn); break;
            case ReplaceSkillAnim: BattleOutput.Views.ReplaceSkillAnimId(mPlayer.m_mtBase!, operation.First, operation.Second); break;
            case Energy: mPlayer.AddPropNum(CreatureProp.CREATURE_PROPID_ENERGY, operation.First); break;
            case PausePlayerAI: CPlayerMgr.PausePlayerAi(isOn, mapId); break;
            case Pause when isOn: PauseWithFullEnergy(); break;
            case Rescan: mPlayer.Rescan(isOn); break;
            case AttractEnemy:
                foreach (var monster in CMonsterMgr.All(mapId))
                {
                    monster.m_AiMonster?.InitTarget();
                    monster.m_AiMonster?.ToIdle();
                }
                break;
            case PlayAnim: Animate(operation); break;
            case OpenDoor:
                CMonsterMgr.SetDoorOpen(operation.First);
                BattleOutput.Views.PlaySound(BattleIds.DoorSound);
                break;
            case ShowBossWaring: WarnOfBoss(operation.Least); break;
            case TriggerWaitShot:
                GameShotMgr.Instance.WaitTrigger = false;
                CPlayerMgr.OnFightWaveStart(mapId);
                break;
            case ResumeBossAI: CMonsterMgr.StopBossAI(false, mapId); break;
            case RefreshMonsterAI: CMonsterMgr.SetCurWaveId(operation.First, mapId); break;
        }
        return default;
    }

    /// <summary>The time is doubled because frame timers run at twice their speed during a battle.</summary>
    static void WarnOfBoss(float seconds)
    {
        BattleOutput.Panels.ShowBossWarning(stopGame: false);
        CFrameTimeMgr.Instance.RegisterEvent(float.IsFinite(seconds) ? 2 * (int)(seconds * 1000) : 0,
            static () => BattleOutput.Panels.OnClickBossWarning());
    }

    OperationWait Walk(Vector2 point, bool sprint = false)
    {
        ai.SetForceMoveToPos(new Vector2d((int)point.X, (int)point.Y), sprint);
        return new OperationWait(Arrival: true);
    }

    void Turn(Vector2d facing)
    {
        var turnsAbout = mPlayer.m_dirPos.Angle(facing) > AboutTurn;
        mPlayer.SetDir(facing);
        if (turnsAbout) CPlayerMgr.ChangeFollow(mPlayer.MapID);
    }

    /// <summary>Mode 0 sets a trigger and mode 1 a flag.</summary>
    void Animate(Operation operation)
    {
        switch (operation.Second)
        {
            case 0: BattleOutput.Views.SetTrigger(mPlayer.m_mtBase!, operation.Name); break;
            case 1 when operation.Flag is { } flag: BattleOutput.Views.SetBool(mPlayer.m_mtBase!, operation.Name, flag); break;
            case 2:
                BattleLog.Error($"未实现: PlayAnim '{operation.Name}' of stage {mPlayer.Map.m_sceneId} has mode 2; "
                    + "use 0 for a trigger or 1 for a flag");
                break;
        }
    }

    /// <summary>
    /// A random point in a ring sector around the patrol's origin. The operation's first number sets
    /// the inner limit, its second the radius.
    /// </summary>
    Vector2 RandCircleleAreaPoint(Operation patrol)
    {
        var share = Random.Range(patrol.Most > 0 ? patrol.Least / patrol.Most : 1, 1f);
        var degrees = Random.Range(patrol.MinRandAngle, patrol.MaxRandAngle);
        var distance = MathF.Sqrt(Math.Max(share, 0)) * patrol.Most;
        return new Vector2(mAiPatrolOriginPos.X + distance * CustomMath.GetCosLua(degrees),
            mAiPatrolOriginPos.Y + distance * CustomMath.GetSinLua(degrees));
    }
}
