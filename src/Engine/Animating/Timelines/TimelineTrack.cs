using Engine.Objects;

namespace Engine.Animating.Timelines;

/// <summary>A row of clips that act on one object. A new kind of track derives from the generic form; files name it by its class.</summary>
public abstract class TimelineTrack
{
    /// <summary>The name under which TimelinePlayer.Bind finds the track.</summary>
    public string Name { get; set; } = "";

    /// <summary>
    /// The path from the player's object to the target; "" is that object itself. With null the track does nothing until it is bound.
    /// </summary>
    public string? Target { get; set; } = "";

    internal abstract TimelineClip[] AllClips { get; }

    internal virtual TrackOutput CreateOutput(SceneObject target) => new(target);
}

public abstract class TimelineTrack<TClip> : TimelineTrack where TClip : TimelineClip
{
    /// <summary>The clips, sorted by their start.</summary>
    public TClip[] Clips
    {
        get;
        set => field = value == null || value.Any(clip => clip == null)
            ? throw new FormatException("can't be or hold null")
            : [.. value.OrderBy(clip => clip.Start)];
    } = [];

    internal sealed override TimelineClip[] AllClips => Clips;
}
