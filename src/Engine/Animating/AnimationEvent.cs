namespace Engine.Animating;

/// <summary>Calls a method by name on the animator's object when a clip passes its time.</summary>
public sealed class AnimationEvent
{
    /// <summary>Seconds from the clip's start.</summary>
    public float Time { get; set; }

    public string Method { get; set; } = "";

    /// <summary>A text or a number, as the method needs it.</summary>
    public string Argument { get; set; } = "";
}
