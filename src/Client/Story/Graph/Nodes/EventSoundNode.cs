using Engine.Objects;
using Engine.Sounds;

namespace Client.Story.Graph.Nodes;

/// <summary>
/// Plays music until its events have arrived. Without events it finishes first, and the music then plays as long as the graph.
/// </summary>
sealed class EventSoundNode : BaseEventNode
{
    [Setting] public SoundClip? Clip { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        curGraph.PlayBGM(Clip);
    }

    protected override void OnEnterConditionMet() => OnFinish();

    public override void OnFinish()
    {
        curGraph.StopBGM();
        base.OnFinish();
    }
}
