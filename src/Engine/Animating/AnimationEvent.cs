namespace Engine.Animating;

/// <summary>Calls a method by name on the animator's object when a clip passes its time.</summary>
public sealed class AnimationEvent
{
    /// <summary>Seconds from the clip's start.</summary>
    public float Time { get; set; }

    public string Method { get; set; } = "";

    /// <summary>The method's argument as text. It is converted to a number if the method takes one.</summary>
    public string Argument { get; set; } = "";
}
