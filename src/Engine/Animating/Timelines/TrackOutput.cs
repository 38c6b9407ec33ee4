using Engine.Objects;

namespace Engine.Animating.Timelines;

/// <summary>The state of one track in one player. It lives from the first pose until the player stops or the track is bound anew.</summary>
class TrackOutput(SceneObject target)
{
    public SceneObject Target => target;

    /// <summary>Puts the target into its state at this time, whatever was shown before.</summary>
    public virtual void Pose(double time) { }

    /// <summary>Playing has reached the start of one of the track's clips.</summary>
    public virtual void Reach(TimelineClip clip) => clip.OnReached(target);

    public virtual void SetPaused(bool paused) { }

    /// <summary>The player's time was set.</summary>
    public virtual void Jump() { }

    public virtual void Release() { }
}
