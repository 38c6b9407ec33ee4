namespace ZorvGame;

/// <summary>How far a timeline has come in its rows of the event table. A timeline that starts anew gets a new record.</summary>
sealed class TimelineEvents
{
    /// <summary>The timeline plays, and has events to come.</summary>
    public bool StartHandleEvent;

    public bool IsPaused;

    public int curEventIndex = -1;
    public TLEventData? curTLEventData;

    /// <summary>Set from scheduling an event until that has run.</summary>
    public int tlCfgEventTimer = TimelineManager.NoTimer;

    /// <summary>By how many seconds the last event's frame came too late.</summary>
    public float Lateness;

    /// <summary>How often the timeline has been continued.</summary>
    public int Continues;
}
