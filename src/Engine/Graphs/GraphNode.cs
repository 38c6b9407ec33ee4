namespace Engine.Graphs;

/// <summary>A node of a graph. Its file sets the members marked [Setting]. Ports carry no values, so only the outputs exist.</summary>
public abstract class GraphNode
{
    readonly Dictionary<string, GraphNode[]> _targets = [];

    /// <summary>Unique within the graph.</summary>
    public string Id { get; internal set; } = "";

    public NodeGraph Graph { get; internal set; } = null!;

    /// <summary>The names of the output ports, in order. They may depend on the settings.</summary>
    public virtual IEnumerable<string> Ports => [];

    /// <summary>The nodes that a port leads to, in the file's order.</summary>
    public IReadOnlyList<GraphNode> Targets(string port) => _targets.GetValueOrDefault(port, []);

    internal void Connect(string port, GraphNode[] targets) => _targets[port] = targets;

    /// <summary>Called once, when all nodes of the graph have their settings and connections.</summary>
    protected internal virtual void Init() { }

    public override string ToString() => $"{Id} ({GetType().Name})";
}
