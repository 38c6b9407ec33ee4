namespace Engine.Animating;

/// <summary>A state at some time of its clip, for one animator.</summary>
struct Playhead
{
    public AnimatorState State;
    public ClipBinding Binding;

    /// <summary>Seconds of the clip, all loops counted.</summary>
    public double Time;

    /// <summary>Events up to this time have been raised.</summary>
    public double EventsDone;
}
