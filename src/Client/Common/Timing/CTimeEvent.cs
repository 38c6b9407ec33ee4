namespace Client.Common.Timing;

delegate void TimeEventCallback(object? Arguments);

/// <summary>Waits, is active for a life span, and starts over. All times in seconds.</summary>
sealed class CTimeEvent(uint uiID)
{
    public readonly uint m_uiID = uiID;
    public TimeEventCallback? m_kFunction;
    public object? m_objArguments;

    /// <summary>Cycles left, with the present one; 0 or less: endless.</summary>
    public int m_iIterations = 1;

    /// <summary>The wait before each cycle but the first.</summary>
    public double m_fInterval = -1;

    /// <summary>Until the present cycle becomes active; goes on falling while it is.</summary>
    public double m_fDueTime;

    public double m_fLifeTime;
    public double m_fLeftLifeTime;
    public bool m_isPaused;

    /// <summary>The tick in or after which it was set. It takes part from the next one on.</summary>
    internal long SetInTick;
}
