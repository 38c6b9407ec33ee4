using System.Text.Json;
using Engine.Content;
using Engine.Objects;

namespace Engine.Graphs;

/// <summary>
/// The file NAME.graph.json. "kind" is the graph's class, and "to" lists the targets of each output port:
///
///     { "kind": "StoryGraph", "nodes": [
///       { "id": "start", "StartNode": {}, "to": { "exit": ["end"] } },
///       { "id": "end", "EndNode": {} } ] }
///
/// Loading only keeps the text. References are followed by Create, so two graphs can name each other.
/// </summary>
public sealed class GraphAsset(string file, byte[] bytes) : Asset
{
    /// <summary>
    /// Loads what the nodes refer to in the background, so that Create needn't wait for it. The graphs that they lead on to are left out.
    /// </summary>
    public AssetRequest Prepare() => new(File);

    /// <summary>Makes a graph with fresh nodes. After a mistake it logs an error with file and node, and returns null.</summary>
    public T? Create<T>() where T : NodeGraph
    {
        try
        {
            using var json = DataFile.Parse(bytes);
            var kind = Member(json.RootElement, "kind", JsonValueKind.String).GetString()!;
            var graph = NamedClass.Create<NodeGraph>(kind) as T ?? throw new FormatException($"a {kind} is no {typeof(T).Name}");
            graph.File = file;
            ReadNodes(graph, [.. Member(json.RootElement, "nodes", JsonValueKind.Array).EnumerateArray()]);
            return graph;
        }
        catch (Exception e) when (e is JsonException or FormatException or InvalidOperationException)
        {
            Log.Error("content", $"Graph '{file}': {e.Message}");
            return null;
        }
    }

    static void ReadNodes(NodeGraph graph, JsonElement[] list)
    {
        var nodes = new GraphNode[list.Length];
        var byId = new Dictionary<string, GraphNode>();
        ForEach((json, i) =>
        {
            var node = NamedClass.Read<GraphNode>(json, "id", "to");
            nodes[i] = node;
            node.Id = Member(json, "id", JsonValueKind.String).GetString()!;
            node.Graph = graph;
            if (!byId.TryAdd(node.Id, node)) throw new FormatException("another node has this id");
        });
        ForEach((json, i) => Connect(nodes[i], json, byId));
        graph.Nodes = nodes;
        foreach (var node in nodes) node.Init();

        void ForEach(Action<JsonElement, int> read)
        {
            foreach (var (i, json) in list.Index())
            {
                try
                {
                    read(json, i);
                }
                catch (FormatException e)
                {
                    var name = json.ValueKind == JsonValueKind.Object && json.TryGetProperty("id", out var id) ? $"'{id}'" : $"number {i}";
                    throw new FormatException($"node {name}: {e.Message}", e);
                }
            }
        }
    }

    static void Connect(GraphNode node, JsonElement json, Dictionary<string, GraphNode> byId)
    {
        if (!json.TryGetProperty("to", out _)) return;
        var ports = Member(json, "to", JsonValueKind.Object);
        foreach (var port in ports.EnumerateObject())
        {
            if (!node.Ports.Contains(port.Name))
                throw new FormatException($"it has no port '{port.Name}'; its ports are [{string.Join(", ", node.Ports)}]");
            node.Connect(port.Name, [.. Member(ports, port.Name, JsonValueKind.Array).EnumerateArray().Select(target =>
                byId.GetValueOrDefault(target.ToString())
                    ?? throw new FormatException($"the port '{port.Name}' leads to '{target}', which is no node"))]);
        }
    }

    static JsonElement Member(JsonElement json, string name, JsonValueKind kind) =>
        json.ValueKind == JsonValueKind.Object && json.TryGetProperty(name, out var value) && value.ValueKind == kind
            ? value
            : throw new FormatException($"\"{name}\" must be a JSON {kind.ToString().ToLowerInvariant()}");
}
