using System.Numerics;
using System.Text.Json;
using Packer.Making;
using Packer.Models;

namespace Packer.Town;

/// <summary>The town's map as people write it; content/tools/town.map.json is the example. Places are [x, z] in cells.</summary>
/// <param name="Rows">One character of the legend for each cell. The first row is the northernmost.</param>
sealed record TownMapFile(Dictionary<char, Terrain> Legend, string[] Rows)
{
    /// <param name="Outline">A polygon. Where areas overlap, the later one counts.</param>
    public sealed record Area(byte Id, float[][] Outline, float[]? Sign = null);

    public sealed record Building(string Id, int[] At, int[] Size);

    public sealed record Ornament(string Model, int[] At, int[] Size, float Turn = 0, bool Walkable = false);

    /// <summary>The source of a town maker. It only names the map, by a path from its own folder.</summary>
    sealed record Pointer(string Map);

    public Area[] Areas { get; init; } = [];
    public Building[] Buildings { get; init; } = [];
    public Ornament[] Ornaments { get; init; } = [];

    /// <summary>Reads the map that a job's source names.</summary>
    public static TownMap Read(Job job) => Read(job.Uses(RecipeFile.Read<Pointer>(job.Source).Map));

    public static TownMap Read(string path)
    {
        try
        {
            var (file, map) = (RecipeFile.Read<TownMapFile>(path), new TownMap());
            file.AddGround(map);
            foreach (var area in file.Areas) AddArea(map, area);
            map.Buildings.AddRange(file.Buildings.Select(building => new TownMap.Building(building.Id, PlotOf(building.Id, building.At, building.Size))));
            map.Ornaments.AddRange(file.Ornaments.Select(item => new TownMap.Ornament(item.Model, PlotOf(item.Model, item.At, item.Size), item.Turn, item.Walkable)));
            map.Check();
            return map;
        }
        catch (Exception e) when (e is FormatException or JsonException)
        {
            throw new FormatException($"{path}: {e.Message}", e);
        }
    }

    void AddGround(TownMap map)
    {
        if (Rows.Length != TownMap.Side) throw new FormatException($"it has {Rows.Length} rows, but needs {TownMap.Side}");
        foreach (var (index, row) in Rows.Index())
        {
            if (row?.Length != TownMap.Side) throw new FormatException($"row {index + 1} needs {TownMap.Side} characters");
            for (var x = 0; x < row.Length; x++)
                map.Ground[x, TownMap.Side - 1 - index] = Legend.TryGetValue(row[x], out var terrain) ? terrain : throw new FormatException($"row {index + 1} has '{row[x]}', which the legend lacks");
        }
    }

    static void AddArea(TownMap map, Area area)
    {
        var outline = Numbers.Pairs(area.Outline, "outline", least: 3);
        foreach (var (x, z) in TownMap.Cells)
            if (Outlines.Contains(outline, new Vector2(x + 0.5f, z + 0.5f))) map.Areas[x, z] = area.Id;
        if (area.Sign != null) map.Signs[area.Id] = Numbers.Pair(area.Sign, "sign");
    }

    static TownMap.Plot PlotOf(string name, int[] at, int[] size) =>
        (at, size) is ([var x, var z], [> 0 and var width, > 0 and var depth]) ? new(x, z, width, depth) : throw new FormatException($"'{name}' needs \"at\": [x, z] and \"size\": [width, depth]");
}
