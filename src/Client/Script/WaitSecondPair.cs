namespace Client.Script;

/// <summary>When a wait began, in real seconds since the start, and how long it lasts.</summary>
readonly record struct WaitSecondPair(float m_add_time, float m_interval)
{
    public const float INVALID_INTERVAL = -1;

    /// <summary>A slot that the next wait may take.</summary>
    public static readonly WaitSecondPair Free = new(0, INVALID_INTERVAL);
}
