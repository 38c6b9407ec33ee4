namespace Client.Story.Graph.Nodes;

/// <summary>Where a graph begins. It may have several.</summary>
sealed class StartNode : StoryBaseNode
{
    public override void OnEnter() => OnFinish();

    public override string ToString() => "节点StartNode";
}
