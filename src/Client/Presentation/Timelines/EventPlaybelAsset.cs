using Engine.Animating.Timelines;
using Engine.Objects;

namespace Client.Presentation.Timelines;

/// <summary>A timeline clip that raises a fight-game event when it starts.</summary>
sealed class EventPlaybelAsset : TimelineClip
{
    public int timelineEvent { get; set; }

    public EventPlayableBehaviour CreatePlayable() => new(timelineEvent);

    protected override void OnReached(SceneObject target) => CreatePlayable().OnBehaviourPlay();
}
