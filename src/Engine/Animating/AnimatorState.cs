namespace Engine.Animating;

public sealed class AnimatorState
{
    public string Name { get; set; } = "";

    /// <summary>A state without one takes a second and moves nothing.</summary>
    public AnimationClip? Clip { get; set; }

    /// <summary>A float parameter that the speed is multiplied with.</summary>
    public string? SpeedParameter { get; set; }

    /// <summary>Seconds at speed 1.</summary>
    internal float Length => Clip?.Length ?? 1;
}
