namespace Engine.Graphs;

/// <summary>The nodes of a graph, made by a GraphAsset. What it means to run them is up to the derived class.</summary>
public abstract class NodeGraph
{
    /// <summary>In the file's order.</summary>
    public IReadOnlyList<GraphNode> Nodes { get; internal set; } = [];

    /// <summary>The graph's file, for messages.</summary>
    public string File { get; internal set; } = "";
}
