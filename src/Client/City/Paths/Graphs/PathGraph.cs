using System.Numerics;
using System.Text.Json;

namespace Client.City.Paths.Graphs;

/// <summary>
/// Points in the world, joined by edges that go both ways. Its file:
/// { "name": "graph_7", "points": [[4, 0, 2], [4, 0, 5], [6, 1, 5]], "edges": [[0, 1], [1, 2]] }
/// </summary>
sealed class PathGraph
{
    sealed class Source
    {
        public string? name = null;
        public float[]?[]? points = null;
        public int[]?[]? edges = null;
    }

    readonly Vector3[] _points;
    readonly ILookup<int, int> _neighbours;

    /// <summary>Throws a JsonException that says what is wrong with the text.</summary>
    public PathGraph(string text)
    {
        var source = RecordReader.Read<Source>(text);
        if (string.IsNullOrEmpty(source.name) || source.points is not { Length: > 0 })
            throw new JsonException("A graph needs a \"name\" and \"points\"");
        Name = source.name;
        _points = [.. source.points.Select((point, i) =>
            point is { Length: 3 } ? new Vector3(point) : throw new JsonException($"Point {i} must be three numbers"))];
        var edges = (source.edges ?? []).Select((edge, i) => edge is [var a, var b] && (uint)a < _points.Length && (uint)b < _points.Length
            ? (From: a, To: b)
            : throw new JsonException($"Edge {i} must be two point numbers from 0 to {_points.Length - 1}")).ToList();
        _neighbours = edges.Concat(edges.Select(edge => (From: edge.To, To: edge.From))).ToLookup(edge => edge.From, edge => edge.To);
    }

    public string Name { get; }

    /// <summary>
    /// The start, the shortest chain between the points nearest to start and end, and the end. Empty if there is no such chain.
    /// </summary>
    public List<Vector3> Route(Vector3 start, Vector3 end)
    {
        // The search runs from the end, so that following its links leads forwards.
        int first = Nearest(start), last = Nearest(end);
        var next = new Dictionary<int, int>();
        var open = new PriorityQueue<(int Point, int Next), float>([((last, last), 0)]);
        while (!next.ContainsKey(first) && open.TryDequeue(out var step, out var distance))
        {
            if (!next.TryAdd(step.Point, step.Next)) continue;
            foreach (var neighbour in _neighbours[step.Point])
                open.Enqueue((neighbour, step.Point), distance + Vector3.Distance(_points[step.Point], _points[neighbour]));
        }
        if (!next.ContainsKey(first)) return [];
        List<Vector3> route = [start];
        for (var point = first; point != last; point = next[point]) route.Add(_points[point]);
        return [.. route, _points[last], end];
    }

    int Nearest(Vector3 place) => Enumerable.Range(0, _points.Length).MinBy(i => Vector3.DistanceSquared(_points[i], place));
}
