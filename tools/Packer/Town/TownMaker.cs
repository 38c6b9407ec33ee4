using System.Numerics;
using System.Text.Json;
using Engine;
using Packer.Making;
using Packer.Models;
using Packer.Pictures;

namespace Packer.Town;

/// <summary>
/// Makes what the client loads of the town's map. A source holds only the map's path: { "map": "../../tools/town.map.json" }.
/// </summary>
static class TownMaker
{
    public const string LandEnding = ".town-land.json", ListsEnding = ".town-lists.json";

    /// <summary>A cell's id is x * IdFactor + z.</summary>
    const int IdFactor = 10000;

    /// <summary>Each building has a model for each of its levels, "ID_1" and so on.</summary>
    const int Levels = 3;

    /// <summary>
    /// For the town's bundle: the pictures "ground" (see GroundPicture) and "areas" (the area id in red), the models "clouds" and "haze",
    /// and the template "scenery" with its models.
    /// </summary>
    public static void MakeLand(Job job)
    {
        var map = TownMapFile.Read(job);
        var library = new RecipeLibrary(job.Source, file => job.Uses(file));
        job.Write("ground.png", GroundPicture.Make(map).ToPng());
        job.Write("areas.png", AreaMask(map).ToPng());
        job.Write("clouds.glb", GlbWriter.Write(new ModelBuilder(Sky.Clouds(map), library)));
        job.Write("haze.glb", GlbWriter.Write(new ModelBuilder(Sky.Haze(library.ColorOf("haze")), library)));

        var tiles = Scenery.Tiles(map).Select((shapes, index) => (Name: $"scenery_{index}", Shapes: shapes));
        var models = tiles.Concat(Scenery.Parts(map)).ToList();
        foreach (var (name, shapes) in models)
        {
            var recipe = new Recipe { File = job.Source, Shapes = shapes, Patch = [], IsSeenFromAbove = true };
            job.Write(name + ".glb", GlbWriter.Write(new ModelBuilder(recipe, library)));
        }
        job.Write("scenery.template.json",
            JsonSerializer.SerializeToUtf8Bytes(
                new { name = "scenery", children = models.Select(model => new { name = model.Name, template = model.Name }) }));
    }

    /// <summary>
    /// For scripts, a static file: the lists of ZVUtil.InitGridBasicInfoNew, each cell's area, the buildings' plots and what they bring to
    /// the town, and the areas' signs and finds.
    /// </summary>
    public static void MakeLists(Job job)
    {
        var map = TownMapFile.Read(job);
        if (RecipeFile.Read<TownMapFile.Pointer>(job.Source).Models is { } models) CheckModels(map, job.Uses(models));
        job.Write(job.Stem + ".bytes", StaticFileMaker.Pack(JsonSerializer.SerializeToUtf8Bytes(Lists(map))));
    }

    /// <summary>In the game, a building without a model would only be an empty place with a name.</summary>
    static void CheckModels(TownMap map, string file)
    {
        var listed = RecipeFile.Read<string[]>(file);
        var needed = map.Buildings.SelectMany(building => Enumerable.Range(1, Levels).Select(level => $"{building.Id}_{level}"));
        if (needed.Except(listed).ToArray() is [_, ..] missing)
            throw new FormatException($"{file}: it needs the models of the town's buildings, but lacks {string.Join(", ", missing)}");
    }

    public static object Lists(TownMap map)
    {
        var cells = TownMap.Cells.ToList();
        return new
        {
            size = TownMap.Side,
            ids = cells.Select(IdOf),
            x = cells.Select(cell => cell.X),
            y = cells.Select(cell => cell.Z),
            pos_x = cells.Select(cell => (cell.X + 0.5f) * TownMap.CellSize),
            pos_z = cells.Select(cell => (cell.Z + 0.5f) * TownMap.CellSize),
            can_walk = cells.Select(cell => map.CanWalk(cell.X, cell.Z) ? 1 : 0),
            area = cells.Select(cell => (int)map.Areas[cell.X, cell.Z]),
            buildings = map.Buildings.Select(building =>
            {
                var (id, plot) = building;
                var name = new Vector2(plot.X + plot.Width / 2f + 1, plot.Z) + map.Names.GetValueOrDefault(id);
                return new { id, x = plot.X, z = plot.Z, width = plot.Width, depth = plot.Depth, name_x = name.X, name_z = name.Y };
            }),
            growth = map.Growth.Select(part => new
            {
                building = part.Building,
                level = part.Level,
                carries = map.CarriedBy($"{part.Building}_{part.Level}").Select(IdOf),
            }),
            finds = map.Finds.Select(find =>
                new { area = find.Key, x = find.Value.X + find.Value.Width / 2f, z = find.Value.Z + find.Value.Depth / 2f }),
            signs = cells.GroupBy(cell => (int)map.Areas[cell.X, cell.Z]).Where(area => area.Key != 0)
                .OrderBy(area => area.Key).Select(area =>
            {
                if (!map.Signs.TryGetValue(area.Key, out var place) || !area.Contains(((int)place.X, (int)place.Y)))
                    place = new Vector2((float)area.Average(cell => cell.X), (float)area.Average(cell => cell.Z));
                return new { area = area.Key, x = place.X, z = place.Y };
            }),
        };
    }

    static int IdOf((int X, int Z) cell) => cell.X * IdFactor + cell.Z;

    public static Pixels AreaMask(TownMap map)
    {
        var mask = new Pixels(TownMap.Side, TownMap.Side);
        foreach (var (x, z) in TownMap.Cells) mask[x, TownMap.Side - 1 - z] = new Color32(map.Areas[x, z], 0, 0);
        return mask;
    }
}
