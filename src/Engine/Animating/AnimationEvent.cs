namespace Engine.Animating;

/// Calls a method by name on the animator's object when a clip passes its time.
public sealed class AnimationEvent
{
    /// Seconds from the clip's start.
    public float Time { get; set; }

    public string Method { get; set; } = "";

    /// A text or a number, as the method needs it.
    public string Argument { get; set; } = "";
}
