namespace Engine.Animating.Timelines;

/// <summary>Calls methods by name on the components of its target.</summary>
public sealed class CallTrack : TimelineTrack<CallClip>;
