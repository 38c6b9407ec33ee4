using System.Numerics;
using Client.City.Walkers;
using Client.Tools.Editors.Paths;
using Packer.Models;

namespace Packer.Town;

/// <summary>
/// The walkers' graph of one scene. Points are numbered from 1, and their numbers fix their side of the railway (see PathFinder).
/// </summary>
/// <param name="Vertex">The points, each [x, y, z].</param>
/// <param name="Edge">Pairs of point numbers. An edge goes both ways.</param>
/// <param name="Entrances">The point number for each building id.</param>
sealed record WalkerGraph(int Id, float[][] Vertex, int[][] Edge, Dictionary<int, int> Entrances)
{
    /// <summary>The path editor renumbers its points, so entrances are given by position: each is the nearest point.</summary>
    public static WalkerGraph Of(int id, PathGraphFile drawn, Dictionary<int, float[]> entrances) => new(id,
        [.. drawn.Points.Select(point => (float[])[point.X, point.Y, point.Z])],
        [.. drawn.Edges.Select(edge => (int[])[edge.From, edge.To])],
        entrances.ToDictionary(entrance => entrance.Key, entrance =>
            1 + drawn.Points.Index().OrderBy(point => Vector3.Distance(point.Item, Numbers.Point(entrance.Value, "entrances")))
                .FirstOrDefault().Index));

    /// <summary>
    /// Lists the routes. Walkers choose at stops, which are entrances, junctions and dead ends, and a route leads from
    /// one stop along its edges to the next.
    /// </summary>
    public SceneConfig ToScene()
    {
        var edges = Edge.Select((edge, i) => edge is [var a, var b] && IsPoint(a) && IsPoint(b)
            ? (From: a, To: b)
            : throw new FormatException($"scene {Id}: edge {i + 1} needs two point numbers from 1 to {Vertex.Length}"))
            .Where(edge => edge.From != edge.To).ToList();
        var neighbours = edges.Concat(edges.Select(edge => (From: edge.To, To: edge.From))).Distinct().ToLookup(edge => edge.From,
            edge => edge.To);
        foreach (var (building, point) in Entrances)
            if (!neighbours.Contains(point) || Entrances.Values.Count(other => other == point) > 1)
                throw new FormatException($"scene {Id}: the entrance of building {building} must be a point of its own with an edge");

        var stops = Enumerable.Range(1, Vertex.Length).Where(IsStop);
        var routes = stops.SelectMany(stop => neighbours[stop].Select(next => RouteFrom(stop, next))).ToList();
        return new SceneConfig
        {
            id = Id,
            vertex_list = [.. Vertex.Select(point => Numbers.Point(point, "vertex"))],
            edge_list = [.. edges.Select(edge => new SceneConfig.PeoplePathEdge { from = edge.From, to = edge.To })],
            build_pos_point_idx =
                [.. Entrances.Select(entrance => new SceneConfig.BuildPosId { build_id = entrance.Key, point_idx = entrance.Value })],
            total_path_list = [.. routes.Select(route => new SceneConfig.PeoplePath { path = route })],
            point_idx_path_idx_list = [.. routes.Index().GroupBy(route => route.Item[0], route => route.Index)
                .Select(start => new SceneConfig.PointPathList { point_idx = start.Key, path_idx_list = [.. start] })],
        };

        bool IsStop(int point) => neighbours[point].Count() != 2 || Entrances.ContainsValue(point);

        List<int> RouteFrom(int stop, int next)
        {
            List<int> route = [stop, next];
            while (!IsStop(route[^1])) route.Add(neighbours[route[^1]].First(point => point != route[^2]));
            return route;
        }
    }

    bool IsPoint(int number) => number >= 1 && number <= Vertex.Length;
}
