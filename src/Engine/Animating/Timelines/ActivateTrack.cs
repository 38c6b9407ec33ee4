using Engine.Objects;

namespace Engine.Animating.Timelines;

/// <summary>
/// Keeps its target active during the clips, and inactive outside them. When the player stops, the target stays as it is.
/// </summary>
public sealed class ActivateTrack : TimelineTrack<TimelineClip>
{
    internal override TrackOutput CreateOutput(SceneObject target) => new Output(Clips, target);

    sealed class Output(TimelineClip[] clips, SceneObject target) : TrackOutput(target)
    {
        public override void Pose(double time)
        {
            var isInside = false;
            foreach (var clip in clips) isInside |= time >= clip.Start && time <= clip.End;
            Target.Active = isInside;
        }
    }
}
