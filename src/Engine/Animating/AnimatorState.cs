namespace Engine.Animating;

public sealed class AnimatorState
{
    public string Name { get; set; } = "";

    /// <summary>The clip to play. A state without a clip lasts one second and animates nothing.</summary>
    public AnimationClip? Clip { get; set; }

    /// <summary>Clips that play together in place of Clip, at one normalised time. A blend state raises no events.</summary>
    public BlendPoint[] Blend { get; set; } = [];

    /// <summary>The names of the two float parameters that choose the point between the blended clips.</summary>
    public string BlendX { get; set; } = "";
    public string BlendY { get; set; } = "";

    /// <summary>The name of a float parameter that multiplies the playback speed.</summary>
    public string? SpeedParameter { get; set; }

    internal bool IsBlend => Blend.Length > 0;

    /// <summary>The length in the units of Playhead.Time.</summary>
    internal float Length => IsBlend ? 1 : Clip?.Length ?? 1;
}
