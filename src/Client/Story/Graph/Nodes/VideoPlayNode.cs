using Engine.Objects;

namespace Client.Story.Graph.Nodes;

/// <summary>Sets the speed of films.</summary>
sealed class VideoPlayNode : StoryBaseNode
{
    [Setting] public float Speed { get; set; } = 1;

    public override void OnEnter()
    {
        curGraph.SetPlayBackSpeed(Speed);
        OnFinish();
    }
}
