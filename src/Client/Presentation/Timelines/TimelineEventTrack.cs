namespace Client.Presentation.Timelines;

/// <summary>The kind of timeline track that carries event clips.</summary>
sealed class TimelineEventTrack
{
    public EventPlaybelAsset[] Clips { get; set; } = [];
}
