using Engine.Frames;

namespace ZorvGame;

/// <summary>The begin and end of one loading phase, in real seconds since the program started.</summary>
static class StatModel
{
    static float m_begin_time, m_end_time;
    static bool m_is_valid_load;

    public static void SetLoadBeginTime(float time) => m_begin_time = time;

    public static void SetLoadEndTime(float time) => m_end_time = time;

    public static void SetValidLoad(bool valid) => m_is_valid_load = valid;

    /// <summary>The load's duration in milliseconds, up to now if it hasn't ended. It is negated if the load is marked invalid.</summary>
    public static int GetLoadTotalTime()
    {
        var end = m_is_valid_load && m_end_time < m_begin_time ? (float)Clock.RealTime : m_end_time;
        return (int)((end - m_begin_time) * (m_is_valid_load ? 1000 : -1000));
    }
}
