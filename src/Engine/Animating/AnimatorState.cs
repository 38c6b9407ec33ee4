namespace Engine.Animating;

public sealed class AnimatorState
{
    public string Name { get; set; } = "";

    /// <summary>The clip to play. A state without a clip lasts one second and animates nothing.</summary>
    public AnimationClip? Clip { get; set; }

    /// <summary>The name of a float parameter that multiplies the playback speed.</summary>
    public string? SpeedParameter { get; set; }

    /// <summary>The length in seconds at speed 1.</summary>
    internal float Length => Clip?.Length ?? 1;
}
