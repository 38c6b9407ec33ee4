using Engine.Objects;

namespace Engine.Animating.Timelines;

/// <summary>A stretch of a timeline's track. Times are in seconds.</summary>
public class TimelineClip
{
    public float Start { get; set => field = value >= 0 ? value : throw new FormatException("can't be negative"); }

    public float Length
    {
        get => field > 0 ? field : NaturalLength;
        set => field = value >= 0 ? value : throw new FormatException("can't be negative");
    }

    public float End => Start + Length;

    /// <summary>The length of a clip whose file gives none.</summary>
    protected virtual float NaturalLength => 0;

    /// <summary>
    /// Called once when playing reaches the clip's start, but not when the time is set past it. It may pause, stop or seek the player.
    /// </summary>
    protected internal virtual void OnReached(SceneObject target) { }
}
