using Engine.Objects;

namespace Client.Story.Graph.Parts;

/// <summary>Its methods are called by name from the events of timelines and clips, to talk to the graph.</summary>
sealed class XNode_AnimationEvent : Behaviour
{
    public void SendEvent(string eventIds) => EventManager.GetInstance().DispatchEvent(GameEvent.Global_Event, eventIds);

    public void StopTimeline(string index) => EventManager.GetInstance().DispatchEvent(GameEvent.Timeline_Stop, index);
}
