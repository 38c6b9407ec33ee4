using Engine.Objects;

namespace Client.Story.Graph.Nodes;

/// <summary>Makes the playing film loop, or lets it end.</summary>
sealed class VideoLoopNode : StoryBaseNode
{
    [Setting] public bool Loop { get; set; }

    public override void OnEnter()
    {
        curGraph.SetVideoLoop(Loop);
        OnFinish();
    }
}
