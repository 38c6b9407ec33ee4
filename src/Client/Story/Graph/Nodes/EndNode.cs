namespace Client.Story.Graph.Nodes;

/// <summary>Ends the whole story, also its other branches.</summary>
sealed class EndNode : StoryBaseNode
{
    public override IEnumerable<string> Ports => [];

    public override void OnEnter()
    {
        curGraph.StopPlay();
        OnFinish();
    }
}
