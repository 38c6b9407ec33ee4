/*
 * Hands the story over to the graph in GraphPrefab, or complains and stops the current graph if
 * none is set.
 */
using Engine.Graphs;
using Engine.Objects;

namespace Client.Story.Graph.Nodes;

/// <summary>Leaves this graph and starts another.</summary>
sealed class ChangeGraphNode : StoryBaseNode
{
    [Setting] public GraphAsset? GraphPrefab { get; set; }

    /// <summary>
    /// No successor can be attached, as this graph is left.
    /// </summary>
    public override IEnumerable<string> Ports => [];

    public override void OnEnter()
    {
        if (GraphPrefab == null)
        {
            Complain("GraphPrefab names no graph, so the story ends");
            curGraph.StopPlay();
        }
        else Player.ChangeGraph(GraphPrefab);
        OnFinish();
    }
}
