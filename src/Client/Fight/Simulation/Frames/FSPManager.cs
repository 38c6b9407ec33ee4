using Engine.Frames;

namespace ZorvGame;

/// <summary>
/// The battle's clock and input queue. Input never acts at once: it is queued for the next frame, so that every change of
/// state happens inside a numbered frame. A local battle runs one frame for each fixed step; in server mode frames run as
/// fast as they arrive.
/// </summary>
sealed class FSPManager(GameServerManager serverManager)
{
    FSPFrameController? m_FrameCtrl;
    bool m_IsRunning;
    PauseHolder _holders;
    PauseHolder _forcing;           // those of the holders who also stop the engine's time
    int m_CurrentFrameIndex;

    /// <summary>The last frame that may run. In a local battle, 0 means no limit.</summary>
    int m_ClientLockedFrame;

    /// <summary>The frames that have input, by id. Frames stay after they have run: they are the battle's replay.</summary>
    public Dictionary<int, FSPFrame> ReplayFspFrameMap { get; set; } = [];

    static int Multiple => EGameFSP.clientFrameRateMultiple;

    public void Start(bool pve)
    {
        m_ClientLockedFrame = pve ? 0 : Multiple - 1;
        m_FrameCtrl = new FSPFrameController();
        m_FrameCtrl.Start();
        ReplayFspFrameMap = [];
        m_IsRunning = true;
        _holders = 0;
        _forcing = 0;
        m_CurrentFrameIndex = 0;
        Clock.FixedDelta = EGameFSP.clientFrameMsTime / 1000.0;
    }

    public void Stop()
    {
        m_FrameCtrl = null;
        ReplayFspFrameMap = [];
        m_IsRunning = false;
        _holders = 0;
        _forcing = 0;
        m_ClientLockedFrame = 0;
    }

    /// <summary>The frames stand as long as anybody holds them.</summary>
    public void PauseOrResume(bool isPause, bool isForce, PauseHolder holder)
    {
        _holders &= ~holder;
        _forcing &= ~holder;
        if (isPause) _holders |= holder;
        if (isPause && isForce) _forcing |= holder;
    }

    public bool IsPause() => _holders != 0;

    /// <summary>Whether a holder also stops the engine's time.</summary>
    public bool IsForcedPause() => _forcing != 0;

    public bool IsRunning() => m_IsRunning;

    public bool IsInSpeedUp() => m_FrameCtrl?.IsInSpeedUp ?? false;

    /// <summary>The frame that is running or has run last; 0 before the first.</summary>
    public int GetCurrentFrameIndex() => m_CurrentFrameIndex;

    public int GetClientLockedFrame() => m_ClientLockedFrame;

    public int GetFrameBufferCount() => m_IsRunning ? m_ClientLockedFrame - m_CurrentFrameIndex : 0;

    public int GetServerFrameID() => (m_ClientLockedFrame - Multiple + 1) / Multiple;

    public void SetReplayLockedFrame(int frameId) => m_ClientLockedFrame = frameId;

    public void FixedUpdate()
    {
        if (m_FrameCtrl == null || IsPause()) return;
        var isLocal = serverManager.m_bPve;

        // Counting frames while the scene loads would make the battle depend on the loading time.
        if (isLocal && !serverManager.Context.isBeignControl) return;

        for (var due = isLocal ? 1 : m_FrameCtrl.GetFrameSpeed(m_CurrentFrameIndex); due > 0 && m_IsRunning; due--)
        {
            var isUnlimited = isLocal && m_ClientLockedFrame == 0;
            if (!isUnlimited && m_CurrentFrameIndex >= m_ClientLockedFrame) return;
            m_CurrentFrameIndex++;
            ReplayFspFrameMap.TryGetValue(m_CurrentFrameIndex, out var frame);
            Execute(m_CurrentFrameIndex, frame);
        }
    }

    /// <summary>Queues a message for the start of the next frame, behind those that are there already.</summary>
    public void SendFSPLocal(NetMessage message)
    {
        var next = m_CurrentFrameIndex + 1;
        if (!ReplayFspFrameMap.TryGetValue(next, out var frame))
        {
            frame = new FSPFrame { frameId = next };
            ReplayFspFrameMap[next] = frame;
        }
        frame.vkeys.Add(message);
    }

    /// <summary>Takes a frame from a server and unlocks the client frames that it covers. An id below 1 runs at once.</summary>
    public void AddServerFrameUnit(FSPFrame frame)
    {
        if (frame.frameId < 1)
        {
            Execute(frame.frameId, frame);
            return;
        }
        frame.frameId *= Multiple;
        m_ClientLockedFrame = frame.frameId + Multiple - 1;
        if (ReplayFspFrameMap.TryAdd(frame.frameId, frame)) m_FrameCtrl?.AddNewFrameId(frame.frameId);
        else BattleLog.Error($"m_FrameBuffer.ContainsKey AddServerFrameUnit frameId={frame.frameId}");
    }

    void Execute(int frameId, FSPFrame? frame)
    {
        for (var i = 0; i < frame?.vkeys.Count; i++) frame.vkeys[i].OnRecv();
        if (m_IsRunning) serverManager.EnterFrame(frameId);
    }
}
