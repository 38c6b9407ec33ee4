using Engine.Animating.Timelines;

namespace Client.Presentation.Timelines;

/// <summary>The kind of timeline track that carries event clips.</summary>
sealed class TimelineEventTrack : TimelineTrack<EventPlaybelAsset>;
