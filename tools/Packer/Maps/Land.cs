using System.Numerics;
using Engine;
using static Client.WorldMap.Cells.ZVMapUtil;

namespace Packer.Maps;

/// <summary>
/// The valley that a map recipe describes: rivers, towns, camps and roads, and the hills and woods between them. Points are in cells.
/// </summary>
public sealed class Land
{
    /// <summary>The least distance between two towns or camps.</summary>
    const float Spacing = 34;

    readonly MapRecipe _recipe;
    readonly DistanceField _sites = new(limit: 24);

    /// <summary>Throws a FormatException for a mistake in the recipe.</summary>
    public Land(string recipeFile)
    {
        _recipe = MapRecipe.Read(recipeFile);
        Provinces = [.. _recipe.Provinces.Select(MapRecipe.Site)];
        foreach (var river in _recipe.Rivers) AddRiver(river);

        var dice = new Random(_recipe.Seed);
        Towns.Add(MapRecipe.Site(_recipe.Home));
        Camps.Add(MapRecipe.Site(_recipe.FirstCamp));
        while (Towns.Count < _recipe.Towns) Towns.Add(FindSite(dice));
        while (Camps.Count < _recipe.Camps) Camps.Add(FindSite(dice));
        foreach (var site in Towns.Concat(Camps)) _sites.AddLine(site, site, 0);
        AddCoast();
        AddRoads();
    }

    public List<Vector2> Towns { get; } = [];
    public List<Vector2> Camps { get; } = [];
    public List<Vector2> Provinces { get; }

    internal DistanceField Water { get; } = new(limit: 30);
    internal DistanceField Roads { get; } = new(limit: 14);

    /// <summary>
    /// The id of the nearest centre. Borders wind, except near the home town, where the recipe decides what lies under fog.
    /// </summary>
    public int ProvinceAt(Vector2 point)
    {
        point += Drift(point, 70, 11) * 60 * Ramp(Vector2.Distance(point, Towns[0]), 10, 90);
        var nearest = 0;
        for (var i = 1; i < Provinces.Count; i++)
            if (Vector2.DistanceSquared(Provinces[i], point) < Vector2.DistanceSquared(Provinces[nearest], point)) nearest = i;
        return nearest + 1;
    }

    /// <summary>From 0 in the lowland to 1 on the peaks. Rivers, roads and sites keep the hills away.</summary>
    internal float Height(Vector2 point) => WildHeight(point) * Ramp(Roads[point], 1, 14) * Ramp(_sites[point], 6, 24);

    /// <summary>Woods grow where this is above one half.</summary>
    internal float Forest(Vector2 point)
    {
        var growth = 0.55f * Wave(point, 46, 3) + 0.33f * Wave(point, 15, 4) + 0.12f * Wave(point, 6, 5) - 0.015f;
        var awayFromWater = 0.75f + 0.25f * Ramp(Water[point], 0, 4);
        var awayFromRoads = 0.75f + 0.25f * Ramp(Roads[point], 0, 3);
        var awayFromSites = 0.6f + 0.4f * Ramp(_sites[point], 4, 11);
        return growth * awayFromWater * awayFromRoads * awayFromSites;
    }

    /// <summary>From 0 on open land to 1 on the trodden ground of a town or camp.</summary>
    internal float Trodden(Vector2 point) => 1 - Ramp(_sites[point], 2, 8);

    internal LandKind KindAt(Vector2 point)
    {
        if (Water[point] < 1.4f || Roads[point] < 1 || _sites[point] < 5.5f) return LandKind.Bare;
        var height = Height(point);
        if (height > 0.42f) return height > 0.6f ? LandKind.Mountain : LandKind.Rocks;
        if (Forest(point) < 0.5f) return LandKind.Meadow;
        return height > 0.1f || Wave(point, 34, 6) > 0.55f ? LandKind.PineWood : LandKind.Wood;
    }

    /// <summary>Smooth noise around one half, with features of about this size. Each layer is independent of the others.</summary>
    internal float Wave(Vector2 point, float size, int layer) =>
        Noise.Perlin(point.X / size + 37.3f * layer + _recipe.Seed % 997, point.Y / size + 17.7f * layer);

    /// <summary>Rises smoothly from 0 to 1 while the value goes from start to end.</summary>
    internal static float Ramp(float value, float start, float end)
    {
        var share = Math.Clamp((value - start) / (end - start), 0, 1);
        return share * share * (3 - 2 * share);
    }

    Vector2 Drift(Vector2 point, float size, int layer) => new(Wave(point, size, layer) - 0.5f, Wave(point, size, layer + 1) - 0.5f);

    /// <summary>Ridges run through the valley, and hills rise towards the coast.</summary>
    float WildHeight(Vector2 point)
    {
        var toEdge = Math.Min(Math.Min(point.X, WorldMapSizeX - point.X), Math.Min(point.Y, WorldMapSizeY - point.Y));
        var ridge = (1 - Math.Abs(Wave(point, 150, 1) - 0.5f) * 9) * Ramp(Wave(point, 190, 9), 0.42f, 0.58f);
        var height = Math.Max(ridge, 1 - toEdge / 55) + (Wave(point, 24, 2) - 0.5f) * 0.9f;
        return Math.Clamp(height, 0, 1) * Ramp(Water[point], 3, 30);
    }

    void AddRiver(MapRecipe.River river)
    {
        // Cutting off the corners again and again makes the course round.
        List<Vector2> course = [.. river.Course.Select(MapRecipe.Point)];
        if (course.Count < 2) throw new FormatException("a river needs at least two points");
        for (var round = 0; round < 4; round++)
        {
            var points = course.Zip(course.Skip(1))
                .SelectMany(leg => new[] { Vector2.Lerp(leg.First, leg.Second, 0.25f), Vector2.Lerp(leg.First, leg.Second, 0.75f) });
            course = [course[0], .. points, course[^1]];
        }

        course = course.ConvertAll(point => point + Drift(point, 30, 7) * 14);
        for (var i = 1; i < course.Count; i++) Water.AddLine(course[i - 1], course[i], river.Width * Wave(course[i], 60, 8));
    }

    /// <summary>The land ends in bays and headlands. No site lies so near the map's edge.</summary>
    void AddCoast()
    {
        const int step = 5;
        for (var x = 0; x < WorldMapSizeX; x += step)
        {
            Flood(new Vector2(x, 0));
            Flood(new Vector2(x, WorldMapSizeY));
        }
        for (var y = 0; y < WorldMapSizeY; y += step)
        {
            Flood(new Vector2(0, y));
            Flood(new Vector2(WorldMapSizeX, y));
        }

        void Flood(Vector2 edge) =>
            Water.AddLine(edge, edge, 2 + 30 * Ramp(Wave(edge, 52, 15), 0.2f, 0.8f) * (0.6f + 0.4f * Wave(edge, 17, 16)));
    }

    Vector2 FindSite(Random dice)
    {
        for (var attempt = 0; attempt < 10_000; attempt++)
        {
            var site = new Vector2(dice.Next(30, WorldMapSizeX - 30), dice.Next(30, WorldMapSizeY - 30));
            if (Water[site] > 8 && WildHeight(site) < 0.2f && Towns.Concat(Camps).All(other => Vector2.Distance(other, site) > Spacing))
                return site;
        }
        throw new FormatException("there is no room for so many towns and camps");
    }

    /// <summary>A way's length, in which the stretches in or beside water count tenfold.</summary>
    float RoadCost(Vector2 from, Vector2 to) =>
        Vector2.Distance(from, to) * Enumerable.Range(0, 32).Average(i => Water[Vector2.Lerp(from, to, i / 31f)] < 4 ? 10f : 1);

    /// <summary>Joins each town to the cheapest one that lies closer to the home town.</summary>
    void AddRoads()
    {
        var joined = Towns.OrderBy(town => Vector2.Distance(town, Towns[0])).ToList();
        for (var i = 1; i < joined.Count; i++)
        {
            var from = joined[i];
            var to = joined.Take(i).MinBy(other => RoadCost(other, joined[i]));
            var steps = (int)(Vector2.Distance(from, to) / 3);
            for (var step = 0; step < steps; step++) Roads.AddLine(At(step), At(step + 1), 0);

            Vector2 At(int step)
            {
                var straight = Vector2.Lerp(from, to, (float)step / steps);
                return straight + Drift(straight, 28, 13) * 26 * MathF.Sin(MathF.PI * step / steps);
            }
        }
    }
}
