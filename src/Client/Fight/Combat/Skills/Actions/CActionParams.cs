namespace ZorvGame;

/// <summary>The state of a creature's cast action. Times are in milliseconds.</summary>
sealed class CActionParams(CCreature actor)
{
    public readonly CCreature m_actor = actor;

    /// <summary>0 when idle, and for an instant action.</summary>
    public int m_skillId;

    /// <summary>The time that the action still lasts.</summary>
    public int m_continuance;

    public int m_interval;

    /// <summary>The time until the next tick.</summary>
    public int m_intervalElapsed;

    /// <summary>True until the first tick has fired.</summary>
    public bool m_firstCallBack;

    /// <summary>Changes whenever an action ends or is replaced, so that a tick can tell whether its own still runs.</summary>
    public int Serial { get; private set; }

    public void Cleanup()
    {
        m_skillId = 0;
        m_continuance = 0;
        m_interval = 0;
        m_intervalElapsed = 0;
        Serial++;
    }
}
