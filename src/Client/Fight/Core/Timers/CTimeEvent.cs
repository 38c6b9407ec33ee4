namespace ZorvGame;

delegate void TimeEventCallback(object? Arguments);

/// <summary>A timed event of CTimeEventMgr: it waits, stays active for its life time, and repeats. All times are in seconds.</summary>
sealed class CTimeEvent(uint uiID)
{
    public readonly uint m_uiID = uiID;
    public TimeEventCallback? m_kFunction;
    public object? m_objArguments;

    /// <summary>The cycles left, including the current one. 0 or less means endless.</summary>
    public int m_iIterations = 1;

    /// <summary>The wait before each cycle but the first.</summary>
    public double m_fInterval = -1;

    /// <summary>The time until the current cycle becomes active. It keeps counting down below 0 while the cycle is active.</summary>
    public double m_fDueTime;

    public double m_fLifeTime;
    public double m_fLeftLifeTime;
    public bool m_isPaused;

    /// <summary>The tick number when the event was set. The event first runs in the following tick.</summary>
    internal long SetInTick;
}
