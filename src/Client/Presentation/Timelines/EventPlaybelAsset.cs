namespace Client.Presentation.Timelines;

/// <summary>A timeline clip that raises a fight-game event when it starts.</summary>
sealed class EventPlaybelAsset
{
    public int timelineEvent { get; set; }

    public EventPlayableBehaviour CreatePlayable() => new(timelineEvent);
}
