using System.Numerics;
using Client.Common;
using Engine.Frames;
using Engine.Objects;

namespace Client.City.Paths.Graphs;

/// <summary>
/// Takes path requests on graphs that are known by name, and answers each in the next frame. A new request doesn't cancel an earlier one.
/// </summary>
sealed class PathAgent : Behaviour
{
    static readonly Dictionary<string, PathGraph> s_graphs = [];

    readonly Queue<(long Frame, List<Vector3> Route, Callback<List<Vector3>>? Done)> _answers = [];

    /// <summary>Makes a graph known to all agents. It replaces one of the same name.</summary>
    public static void AddGraph(PathGraph graph) => s_graphs[graph.Name] = graph;

    /// <summary>The route is empty if the graph is unknown or has none.</summary>
    public void StartPath(string graph, Vector3 start, Vector3 end, Callback<List<Vector3>>? done) =>
        _answers.Enqueue((Clock.Frame, s_graphs.GetValueOrDefault(graph)?.Route(start, end) ?? [], done));

    protected override void Step()
    {
        while (_answers.TryPeek(out var answer) && answer.Frame < Clock.Frame)
            _answers.Dequeue().Done.CallAll(answer.Route, "a path request");
    }
}
