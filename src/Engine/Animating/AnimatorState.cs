namespace Engine.Animating;

public sealed class AnimatorState
{
    public string Name { get; set; } = "";

    /// A state without one takes a second and moves nothing.
    public AnimationClip? Clip { get; set; }

    /// A float parameter that the speed is multiplied with.
    public string? SpeedParameter { get; set; }

    /// Seconds at speed 1.
    internal float Length => Clip?.Length ?? 1;
}
