using Engine.Frames;

namespace ZorvGame;

/// <summary>
/// The root of the battle logic. Despite its name it runs inside the client: it holds the logic's singletons and the running
/// battle, and the host steps it at every fixed step. Main thread only.
/// </summary>
sealed partial class GameServerManager : SingletonManager<GameServerManager>
{
    /// <summary>Server messages that arrived while no battle was running.</summary>
    readonly List<NetMessage> listPreFrameMsg = [];

    Random m_rand = new(0);

    /// <summary>Random numbers that aren't repeatable. Nothing that changes a battle may use it.</summary>
    public readonly Random m_clientRand = Random.Shared;

    /// <summary>The uid of the map on which this manager's battle runs; null for the main battle.</summary>
    public long? UID;
    public bool IsTestMode;
    public bool m_isRunning;

    /// <summary>Null while there is no battle.</summary>
    public FSPManager? m_mgrFSP;
    public long m_mainPlayerId;

    /// <summary>The battle runs locally, one frame for each fixed step.</summary>
    public bool m_bPve;

    /// <summary>The battle is catching up with one that is under way, and skill views show nothing.</summary>
    public bool m_speedUpInLoading;

    public GameServerContext Context { get; private set; } = new();
    public int BattleRoomID { get; private set; }
    public int ControlFrameID { get; set; }
    public int TestScenceID { get; set; }
    public bool IsSycOk { get; set; } = true;

    public GameServerState GameInitState
    {
        get;
        set
        {
            field = value;
            if (value == GameServerState.ControlStart) m_speedUpInLoading = true;
        }
    }

    public void InitServerLogic()
    {
        AddSingleton("CLogicMgr", CLogicMgr.CreateInstance(false));
        AddSingleton("CScanMgr", CScanMgr.CreateInstance(false));
        AddSingleton("CMasterData", CMasterData.CreateInstance(false));
        AddSingleton("CPlayerProp", CPlayerProp.CreateInstance(false));
        AddSingleton("CMonsterProp", CMonsterProp.CreateInstance(false));
        AddSingleton("GameEventManager", GameEventMgr.CreateInstance(false));
        AddSingleton("SpawnManager", SpawnMgr.CreateInstance(false));
        AddSingleton("GameShotManager", GameShotMgr.CreateInstance(false));
        AddSingleton("CFrameTimeMgr", CFrameTimeMgr.CreateInstance(true));
        AddSingleton("TimeScaleMgr", TimeScaleMgr.CreateInstance(false));
        AddSingleton("GameArchiveMgr", GameArchiveMgr.CreateInstance(false));
        AddSingleton("BattleFieldMgr", BattleFieldMgr.CreateInstance(false));
        Init();
    }

    public override void FixedUpdate()
    {
        base.FixedUpdate();
        m_mgrFSP?.FixedUpdate();
    }

    /// <summary>Steps the battle, after the frame's messages. A negative index means the next frame.</summary>
    public void EnterFrame(int frameIndex)
    {
        if (!m_isRunning) return;
        var battle = Context;
        battle.currentFrameIndex = frameIndex < 0 ? battle.currentFrameIndex + 1 : frameIndex;
        if (!battle.isBeignControl) return;

        // FixedUpdate has stepped the timers already, so in a battle they run at twice their speed. The times in the tables rely on that.
        CFrameTimeMgr.Instance.FixedUpdate();

        // A timer may have ended this battle or started another.
        if (m_isRunning && battle == Context) CMapMgr.EnterFrame(battle.currentFrameIndex, UID);
    }

    /// <summary>Ends the frames of the battle. Its map and things stay until the player leaves or the next battle starts.</summary>
    public void Stop()
    {
        m_mgrFSP?.Stop();
        m_mgrFSP = null;
        listPreFrameMsg.Clear();
        if (m_isRunning) ReleaseGame();
    }

    /// <summary>Pauses the battle until any step of the game resumes it. Resuming without a name ends every pause.</summary>
    public void PauseOrResume(bool isPause, bool isForce) => Hold(isPause, isForce, isPause ? PauseHolder.Unnamed : PauseHolder.All);

    /// <summary>Pauses the battle until this holder resumes it, which also ends a pause without a name, but no other one.</summary>
    public void PauseOrResume(bool isPause, bool isForce, PauseHolder holder) =>
        Hold(isPause, isForce, isPause ? holder : holder | PauseHolder.Unnamed);

    /// <summary>
    /// Call it when something comes between the player and the battle, and when it goes. A battle between peers can't wait for him.
    /// </summary>
    public void WaitForPlayer(bool waits, PauseHolder holder)
    {
        if (m_isRunning && m_bPve) Hold(waits, isForce: true, holder);
    }

    /// <summary>
    /// Any pause stops the frames until everybody who holds the battle has let go. A forced one also stops the engine's time, and with it
    /// the frame timers.
    /// </summary>
    void Hold(bool isPause, bool isForce, PauseHolder holder)
    {
        m_mgrFSP?.PauseOrResume(isPause, isForce, holder);
        var stands = m_mgrFSP?.IsPause() ?? isPause;
        if (m_isRunning)
        {
            if (stands) TimeScaleMgr.Instance.SetTimeScale(m_mgrFSP!.IsForcedPause() ? 0 : FGLua.GetAcceRealValue());
            else Clock.Scale = 1;
        }
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.PauseGame, Boxed.Of(stands), UID);
    }

    public bool IsPause() => m_mgrFSP?.IsPause() ?? false;

    public void SetRandSeed(int seed) => m_rand = new Random(seed);

    /// <summary>
    /// The battle's repeatable random number: at least min and below max, or min itself if max is not above it.
    /// The tag, one of RandomTag, is only written to the card battle's log.
    /// </summary>
    public int GetRand(int min, int max, int tag)
    {
        var value = m_rand.Next(min, Math.Max(min, max));
        Context.RandomDraws++;
        CMapMgr.Get(UID)?.LogRandom(value, min, max, tag);
        return value;
    }

    public Dictionary<int, FSPFrame> GetReplayFrames() => m_mgrFSP?.ReplayFspFrameMap ?? [];

    public void SetReplayFrames(Dictionary<int, FSPFrame> frames) => m_mgrFSP?.ReplayFspFrameMap = frames;

    public void SetReplayLockedFrame(int frameId) => m_mgrFSP?.SetReplayLockedFrame(frameId);

    /// <summary>
    /// Stores a server's message while no battle runs. During a battle it drops this and all stored ones, because
    /// FSPManager accepts only whole frames.
    /// </summary>
    public void AddServerFrameMsg(NetMessage message)
    {
        if (m_mgrFSP == null) listPreFrameMsg.Add(message);
        else listPreFrameMsg.Clear();
    }

    void ReleaseGame()
    {
        Combat.SetExtraResultFunction(null, UID);
        m_isRunning = false;
        m_bPve = false;
        m_speedUpInLoading = false;
        Context.currentFrameIndex = 0;
        ControlFrameID = 0;
        TestScenceID = 0;
        IsSycOk = true;
    }
}
