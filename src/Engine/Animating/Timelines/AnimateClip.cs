namespace Engine.Animating.Timelines;

/// <summary>Plays an animation on the track's target. The animation's own events are not raised; a CallTrack does that job.</summary>
public sealed class AnimateClip : TimelineClip
{
    public AnimationClip? Clip { get; set; }

    /// <summary>Keyframes written into the timeline itself, in place of a clip from another file. Their times count from Start.</summary>
    public AnimationTrack[] Tracks
    {
        get => Clip?.Tracks ?? [];
        set => Clip = new AnimationClip { Name = "timeline", Tracks = value };
    }

    public float Speed { get; set => field = value > 0 ? value : throw new FormatException("must be above 0"); } = 1;

    /// <summary>Repeats an animation that doesn't loop by itself.</summary>
    public bool Loops { get; set; }

    /// <summary>The seconds over which this clip fades in from the one before it.</summary>
    public float Fade { get; set; }

    protected override float NaturalLength => (Clip?.Length ?? 0) / Speed;

    /// <summary>The animation's own time at a time of the timeline. Outside the clip it is the first or the last pose.</summary>
    internal double LocalTime(double time)
    {
        var local = Math.Clamp(time - Start, 0, Length) * Speed;
        return Loops && Clip != null ? local % Clip.Length : local;
    }
}
