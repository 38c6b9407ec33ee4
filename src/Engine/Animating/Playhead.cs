namespace Engine.Animating;

/// A state at some time of its clip, for one animator.
struct Playhead
{
    public AnimatorState State;
    public ClipBinding Binding;

    /// Seconds of the clip, all loops counted.
    public double Time;

    /// Events up to this time have been raised.
    public double EventsDone;
}
