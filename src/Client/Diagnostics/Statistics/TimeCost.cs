using Engine.Frames;

namespace Client.Diagnostics.Statistics;

/// <summary>A stopwatch for a quick measurement: each lap is a warning with its seconds.</summary>
sealed class TimeCost(string m_prefix)
{
    double m_time = Clock.RealTime;
    int m_count;

    public void LogCost(string flag)
    {
        Debuger.LogWarning(FormattableString.Invariant($"{m_prefix}:  {flag}  {m_count++}  {(float)(Clock.RealTime - m_time)}"));
        m_time = Clock.RealTime;
    }
}
