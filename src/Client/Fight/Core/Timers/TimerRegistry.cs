using System.Numerics;
using Engine;

namespace ZorvGame;

/// <summary>
/// One-shot timers by id. Timers that are due in the same step fire in the dictionary's slot order, where a new timer takes the
/// slot freed last. Don't change that order: battle results depend on it.
/// </summary>
abstract class TimerRegistry<TSelf, TTimer, TTime> : ServerSingleton<TSelf>
    where TSelf : TimerRegistry<TSelf, TTimer, TTime>, new()
    where TTimer : OneShotTimer<TTime>, new()
    where TTime : struct, INumber<TTime>
{
    readonly Dictionary<int, TTimer> m_timeEvent = [];
    readonly List<int> m_delList = [];          // removed at the end of the running step
    readonly List<int> m_syncKeyList = [];      // the timers that the running step visits
    int m_startId;                              // the last id handed out

    /// <summary>Raised after ClearAllEvents. Whoever has stored a timer id must drop it, because the id will be given out again.</summary>
    public event Action? Cleared;

    /// <summary>Returns the timer's id. A timer that a callback registers is first advanced in the next step.</summary>
    public int RegisterEvent(TTime maxTime, Action? endEvent)
    {
        m_startId++;
        m_timeEvent.Add(m_startId, new TTimer { maxTime = maxTime, endEvent = endEvent });
        return m_startId;
    }

    public bool UnRegisterEvent(int id) => m_timeEvent.Remove(id);

    public TTimer? GetEventData(int id) => m_timeEvent.GetValueOrDefault(id);

    public bool PauseEvent(int id) => SetPaused(id, true);

    public bool ResumeEvent(int id) => SetPaused(id, false);

    /// <summary>
    /// Drops all timers, and starts the ids at 1 again. If a timer's callback calls this, no further timer fires in that step.
    /// </summary>
    public void ClearAllEvents()
    {
        m_timeEvent.Clear();
        m_delList.Clear();
        m_syncKeyList.Clear();
        m_startId = 0;
        Cleared?.Invoke();
    }

    protected void Step(TTime amount)
    {
        m_syncKeyList.Clear();
        foreach (var id in m_timeEvent.Keys) m_syncKeyList.Add(id);
        for (var i = 0; i < m_syncKeyList.Count; i++)
        {
            var id = m_syncKeyList[i];
            if (!m_timeEvent.TryGetValue(id, out var timer)) continue;
            if (timer.endEvent != null)
            {
                if (timer.isPause) continue;
                timer.curTime += amount;
                if (timer.curTime < timer.maxTime) continue;
            }
            m_delList.Add(id);
            Fire(id, timer);
        }
        foreach (var id in m_delList) m_timeEvent.Remove(id);
        m_delList.Clear();
    }

    static void Fire(int id, TTimer timer)
    {
        var callback = timer.endEvent;
        timer.endEvent = null;
        try
        {
            callback?.Invoke();
        }
        catch (Exception e)
        {
            Log.Error("fight", $"The callback of timer {id} of {typeof(TSelf).Name} failed", e);
        }
    }

    bool SetPaused(int id, bool isPause)
    {
        if (!m_timeEvent.TryGetValue(id, out var timer)) return false;
        timer.isPause = isPause;
        return true;
    }
}
