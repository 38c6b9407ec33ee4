using Packer.Making;
using Packer.Models;

namespace Packer.Town;

/// <summary>The town's map as people write it; content/tools/town.map.json is the example. Places are [x, z] in cells.</summary>
/// <param name="Rows">One character of the legend for each cell. The first row is the northernmost.</param>
sealed record TownMapFile(Dictionary<char, Terrain> Legend, string[] Rows)
{
    public sealed record Ornament(string Model, int[] At, int[] Size, float Turn = 0, bool Walkable = false);

    /// <summary>Ornaments that the town gets when a building reaches a level.</summary>
    public sealed record Stage(string Building, int Level, Ornament[] Ornaments);

    /// <summary>The source of a town maker. Its paths start at its own folder.</summary>
    /// <param name="Models">The list that must have the models of the map's buildings; null for no check.</param>
    public sealed record Pointer(string Map, string? Models = null);

    // The editors' exports, by paths from the map's folder. The areas are those of the city editor, or in a file ".txt" the zone editor's.
    public string? Areas { get; init; }
    public string? Buildings { get; init; }
    public string? Gems { get; init; }

    /// <summary>Where an area's sign stands while that lies in the area, by the area's id.</summary>
    public Dictionary<int, float[]> Signs { get; init; } = [];

    /// <summary>How far a building's name is moved from its usual place, by the building's id.</summary>
    public Dictionary<string, float[]> Names { get; init; } = [];

    public Dictionary<int, string> BuildingNames { get; init; } = [];

    /// <summary>The recipe of each type of gem.</summary>
    public string[] GemModels { get; init; } = [];

    public Ornament[] Ornaments { get; init; } = [];

    public Stage[] Growth { get; init; } = [];

    /// <summary>What lies in an area under fog until the player takes it, by the area's id.</summary>
    public Dictionary<int, Ornament> Finds { get; init; } = [];

    /// <summary>Reads the map that a job's source names.</summary>
    public static TownMap Read(Job job) => Read(job.Uses(RecipeFile.Read<Pointer>(job.Source).Map), export => job.Uses(export));

    /// <param name="uses">Is told of each export before it is read.</param>
    public static TownMap Read(string path, Action<string>? uses = null) => SourceErrors.Naming(path, () =>
    {
        var file = RecipeFile.Read<TownMapFile>(path);
        var map = new TownMap();
        file.AddGround(map);
        foreach (var (building, place) in file.Names) map.Names[building] = Numbers.Pair(place, "names");
        foreach (var (area, place) in file.Signs) map.Signs[area] = Numbers.Pair(place, "signs");
        Add(file.Areas, text => (Path.GetExtension(file.Areas) == ".txt"
            ? (Action<TownMap, string>)EditorExports.AddHexagonAreas
            : EditorExports.AddAreas)(map, text));
        Add(file.Buildings, text => EditorExports.AddBuildings(map, text, file.BuildingNames));
        Add(file.Gems, text => EditorExports.AddGems(map, text, file.GemModels));
        map.Ornaments.AddRange(file.Ornaments.Select(item => Read(item)));
        foreach (var stage in file.Growth)
        {
            map.Growth.Add((stage.Building, stage.Level));
            map.Ornaments.AddRange(stage.Ornaments.Select(item => Read(item, $"{stage.Building}_{stage.Level}")));
        }
        foreach (var (area, item) in file.Finds)
        {
            map.Ornaments.Add(Read(item, $"find_{area}"));
            map.Finds[area] = map.Ornaments[^1].Plot;
        }
        map.Check();
        return map;

        static TownMap.Ornament Read(Ornament item, string part = "") =>
            new(item.Model, PlotOf(item.Model, item.At, item.Size), item.Turn, item.Walkable, part);

        void Add(string? export, Action<string> read)
        {
            if (export == null) return;
            var full = Path.Combine(Path.GetDirectoryName(Path.GetFullPath(path))!, export);
            uses?.Invoke(full);
            SourceErrors.Naming(export, () => read(File.ReadAllText(full)));
        }
    });

    void AddGround(TownMap map)
    {
        if (Rows.Length != TownMap.Side) throw new FormatException($"it has {Rows.Length} rows, but needs {TownMap.Side}");
        foreach (var (index, row) in Rows.Index())
        {
            if (row.Length != TownMap.Side) throw new FormatException($"row {index + 1} needs {TownMap.Side} characters");
            for (var x = 0; x < row.Length; x++)
                map.Ground[x, TownMap.Side - 1 - index] = Legend.TryGetValue(row[x], out var terrain)
                    ? terrain
                    : throw new FormatException($"row {index + 1} has '{row[x]}', which the legend lacks");
        }
    }

    static TownMap.Plot PlotOf(string name, int[] at, int[] size) =>
        (at, size) is ([var x, var z], [> 0 and var width, > 0 and var depth])
            ? new(x, z, width, depth)
            : throw new FormatException($"'{name}' needs \"at\": [x, z] and \"size\": [width, depth]");
}
