namespace Engine.Animating;

/// <summary>One animator's playback position in a state.</summary>
struct Playhead
{
    public AnimatorState State;
    public StateBinding Binding;

    /// <summary>Seconds played, including earlier loops. In a blend state it counts loops instead.</summary>
    public double Time;

    /// <summary>Events up to this time have been raised.</summary>
    public double EventsDone;
}
