using Engine;

namespace ZorvGame;

/// <summary>The fight game's repeating events and its clock; both run on scaled frame time.</summary>
sealed class CTimeEventMgr : ServerSingleton<CTimeEventMgr>
{
    readonly Dictionary<uint, CTimeEvent> m_kTimeEventMap = [];
    readonly List<uint> m_kDelayRemoveEventList = [];    // removed at the start of the next tick
    uint[] tmpKeys = new uint[1024];                     // the event ids that the current tick visits
    uint m_uiStartID;                                    // the last event id issued
    long _tick;

    long m_dwTickCoutTime;                               // server time at the last SetServerTime, in milliseconds
    double m_totalFdTime;                                // seconds since the last SetServerTime
    long m_disTime;
    int m_nCurGameServerTime = -1;                       // the game world's clock, in minutes

    /// <summary>
    /// Registers an event and returns its id. It calls back after fDueTime and then on every tick for fLifeTime (once if that is 0). The
    /// cycle repeats after fInterval, iIterations times in all; 0 or less means for ever.
    /// </summary>
    public uint RegisterEvent(double fDueTime, double fLifeTime, double fInterval, int iIterations, TimeEventCallback? kFunction,
        object? objArguments)
    {
        do m_uiStartID++;
        while (m_kTimeEventMap.ContainsKey(m_uiStartID));            // ResetEvent may have taken this id
        ResetEvent(m_uiStartID, fDueTime, fLifeTime, fInterval, iIterations, kFunction, objArguments);
        return m_uiStartID;
    }

    /// <summary>Restarts the event with new values, or creates it if the id is unknown.</summary>
    public void ResetEvent(uint uiEventID, double fDueTime, double fLifeTime, double fInterval, int iIterations,
        TimeEventCallback? kFunction, object? objArguments)
    {
        if (!m_kTimeEventMap.TryGetValue(uiEventID, out var item))
        {
            item = new CTimeEvent(uiEventID);
            m_kTimeEventMap[uiEventID] = item;
        }
        m_kDelayRemoveEventList.Remove(uiEventID);
        item.m_fDueTime = fDueTime;
        item.m_fLifeTime = fLifeTime;
        item.m_fLeftLifeTime = fLifeTime;
        item.m_fInterval = fInterval;
        item.m_iIterations = iIterations;
        item.m_kFunction = kFunction;
        item.m_objArguments = objArguments;
        item.m_isPaused = false;
        item.SetInTick = _tick;
    }

    /// <summary>Removes the event at the start of the next tick. It may still fire in the current tick.</summary>
    public void UnRegisterEvent(uint uiID)
    {
        if (!m_kDelayRemoveEventList.Contains(uiID)) m_kDelayRemoveEventList.Add(uiID);
    }

    public void PauseEvent(uint uiID, bool isPaused)
    {
        if (GetEvent(uiID) is { } item) item.m_isPaused = isPaused;
    }

    public CTimeEvent? GetEvent(uint uiID) => m_kTimeEventMap.GetValueOrDefault(uiID);

    public override void Update(float fTime, float fDTime)
    {
        RemoveAllDelayEventList();
        _tick++;
        var count = m_kTimeEventMap.Count;
        if (tmpKeys.Length < count) tmpKeys = new uint[count];
        m_kTimeEventMap.Keys.CopyTo(tmpKeys, 0);
        for (var i = 0; i < count; i++)
            if (GetEvent(tmpKeys[i]) is { m_isPaused: false } item && item.SetInTick != _tick) Tick(item, fDTime);
        m_totalFdTime += fDTime;
    }

    void Tick(CTimeEvent item, double delta)
    {
        item.m_fDueTime -= delta;
        if (item.m_fDueTime > 0) return;
        item.m_fLeftLifeTime -= delta;
        if (item.m_fLeftLifeTime <= 0)
        {
            if (item.m_iIterations > 0 && --item.m_iIterations == 0)
            {
                // End the event before its callback runs, because the callback may throw or reset it.
                item.m_isPaused = true;
                UnRegisterEvent(item.m_uiID);
            }
            else
            {
                item.m_fDueTime = item.m_fInterval;
                item.m_fLeftLifeTime = item.m_fLifeTime;
            }
        }
        try
        {
            item.m_kFunction?.Invoke(item.m_objArguments);
        }
        catch (Exception e)
        {
            Log.Error("fight", $"The callback of timed event {item.m_uiID} failed", e);
        }
    }

    public void RemoveAllDelayEventList()
    {
        foreach (var id in m_kDelayRemoveEventList) m_kTimeEventMap.Remove(id);
        m_kDelayRemoveEventList.Clear();
    }

    public void Clear()
    {
        UnInitModule();
        m_uiStartID = 0;
        m_dwTickCoutTime = 0;
        m_totalFdTime = 0;
        m_nCurGameServerTime = -1;
    }

    /// <summary>Drops all events.</summary>
    public void UnInitModule()
    {
        m_kTimeEventMap.Clear();
        m_kDelayRemoveEventList.Clear();
    }

    public void SetServerTime(long dwTickCoutTime, long disTime)
    {
        m_dwTickCoutTime = dwTickCoutTime;
        m_disTime = disTime;
        m_totalFdTime = 0;
    }

    /// <summary>The server time in milliseconds: the value last set plus the frame time since then.</summary>
    public long GetServerTickCountTime() => m_dwTickCoutTime + (long)(m_totalFdTime * 1000);

    public void SetServerGameTime(int nTimeMin) => m_nCurGameServerTime = nTimeMin;

    public int GetServerGameTime() => m_nCurGameServerTime;

    public void UpdateServerGameTime(object? Arguments) { }

    /// <summary>Whether the game world's clock is between 6:00 and 18:00.</summary>
    public bool IsGameTimeDay() => m_nCurGameServerTime % 1440 is >= 360 and < 1080;

    // Converts Unix seconds to the game's home time zone, UTC+8.

    public static DateTime TransformServerTimeToDateTime(int nServerTime) => new DateTime(1970, 1, 1, 8, 0, 0).AddSeconds(nServerTime);

    public static string ChangeServerTime2Data(int nServerTime) => $"{TransformServerTimeToDateTime(nServerTime):yyyy-MM-dd HH:mm:ss}";

    public static string ChangeServerTime2DataSimple(int nServerTime) => $"{TransformServerTimeToDateTime(nServerTime):yyyy-MM-dd}";

    /// <summary>The device's own time, UTC, in seconds since 1970.</summary>
    public static int GetCurTime() => (int)DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    /// <summary>The device's own time, UTC, in milliseconds since the year 1.</summary>
    public static long getNowTick() => DateTime.UtcNow.Ticks / TimeSpan.TicksPerMillisecond;
}
