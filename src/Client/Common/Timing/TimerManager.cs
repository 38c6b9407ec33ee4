using Client.App;
using Engine;
using Engine.Frames;
using Engine.Objects;

namespace Client.Common.Timing;

/// <summary>
/// The client's model of the server's clock, and timers that fire on it. Before the first sync the clock shows
/// the real time since the start. Main thread only.
/// </summary>
sealed class TimerManager : Behaviour
{
    static TimerManager? m_timer_manager;
    static float m_interval = 1;
    static readonly List<TimerInfo> m_timer_objects = [];

    // Real time since the start, in seconds.
    static double m_frame_real_time;
    static double s_last_sync;

    static long s_fake_time;                     // the server's time at the last sync, in milliseconds

    public static void Init()
    {
        m_timer_objects.Clear();
        m_timer_manager = Manager.Helper.Add<TimerManager>();
        m_timer_manager.StartTimer();
    }

    public static void UnInit()
    {
        if (m_timer_manager != null) m_timer_manager.StopTimer();
        m_timer_objects.Clear();
    }

    /// <summary>Seconds between timer checks. A new value takes effect at the next StartTimer.</summary>
    public static float Interval
    {
        get => m_interval;
        set => m_interval = value;
    }

    public void StartTimer()
    {
        CancelCalls();
        CallLater(nameof(RunTimer), 0, m_interval);
    }

    public void StopTimer() => CancelCalls(nameof(RunTimer));

    public void RunTimer() => CheckTimer();

    protected override void Step() => m_frame_real_time = Clock.RealTime;

    protected override void OnDestroy()
    {
        if (Host.IsQuitting)
        {
            s_fake_time = 0;
            s_last_sync = 0;
            m_frame_real_time = 0;
        }     // the next client in this process starts unsynced
    }

    /// <summary>Adds a timer, replacing a pending one of the same type.</summary>
    public static void AddTimer(TimerInfo item)
    {
        if (item.m_type != TimerInfo.NoType) RemoveAll(item.m_type);
        m_timer_objects.Add(item);
    }

    public static TimerInfo? GetTimer(int type)
    {
        foreach (var item in m_timer_objects)
            if (item.m_type == type) return item;
        return null;
    }

    public static void RemoveTimer(int type) => RemoveAll(type);

    static void RemoveAll(long type) => m_timer_objects.RemoveAll(item => item.m_type == type);

    /// <summary>Fires the timers that are due, newest first.</summary>
    public static void CheckTimer()
    {
        // Iterate over a copy: callbacks may add or remove timers, or reload the whole game.
        using var rented = PooledList<TimerInfo>.Rent();
        var pending = rented.Items;
        pending.AddRange(m_timer_objects);
        for (var i = pending.Count - 1; i >= 0; i--)
        {
            var item = pending[i];
            if (GameTime < item.m_run_time || !m_timer_objects.Contains(item)) continue;
            try
            {
                if (item.m_check_can_request?.Invoke(item) == false) continue;
                if (m_timer_objects.Remove(item)) item.m_call_back?.Invoke(item.m_param);
            }
            catch (Exception e)
            {
                Log.Error("timer", $"The timer of type {item.m_type} for second {item.m_run_time} failed", e);
            }
        }
    }

    /// <summary>Syncs the clock to the server's current time, in milliseconds.</summary>
    public static void SetGameTime(long time)
    {
        s_fake_time = time;
        s_last_sync = Clock.RealTime;
    }

    /// <summary>The server's time in milliseconds.</summary>
    public static long GameTimeMs => s_fake_time + (long)(DeltaTime * 1000);

    /// <summary>The server's time in seconds.</summary>
    public static long GameTime => SecondAt(Clock.RealTime);

    /// <summary>The server's time in seconds, the same during the whole frame.</summary>
    public static long FrameGameTime => SecondAt(m_frame_real_time);

    static long SecondAt(double realTime) => s_fake_time / 1000 + (long)(realTime - s_last_sync + s_fake_time % 1000 * 0.001);

    /// <summary>Seconds since the last sync.</summary>
    public static double DeltaTime => Clock.RealTime - s_last_sync;

    /// <summary>The device's own time, UTC, in seconds since 1970.</summary>
    public static long UnixTime => DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    /// <summary>The device's own time, UTC, in milliseconds since 1970.</summary>
    public static long AccUnixTime => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
}
