using System.Numerics;
using Packer.Models;

namespace Packer.Town;

/// <summary>Places the town's ornaments, and scatters trees, rocks and flowers over the map and the land around it.</summary>
static class Scenery
{
    /// <summary>The scenery is cut into square models of this width, so that the camera can skip those out of view.</summary>
    const float TileSize = 6.5f;

    const float TreeGap = 1.9f, FarTreeGap = 3, RockGap = 1.2f, FlowerGap = 3.6f;

    static readonly Dictionary<string, string> s_autumn = new() { ["leaf"] = "autumn", ["leaf light"] = "gold" },
        s_pink = new() { ["petal"] = "blossom" };

    public static IEnumerable<Shape[]> Tiles(TownMap map) =>
        map.Ornaments.Where(ornament => ornament.Part == "").Select(Place).Concat(Scatter(map))
            .GroupBy(shape => (MathF.Floor(shape.At[0] / TileSize), MathF.Floor(shape.At[2] / TileSize)), (_, shapes) => shapes.ToArray());

    /// <summary>The models that scripts show and hide, with their names.</summary>
    public static IEnumerable<(string Name, Shape[] Shapes)> Parts(TownMap map) =>
        map.Ornaments.Where(ornament => ornament.Part != "")
            .GroupBy(ornament => ornament.Part, static (part, ornaments) => (part, ornaments.Select(Place).ToArray()));

    /// <summary>Goes through all cells in a fixed random order, and puts a model on each that has room for one.</summary>
    static IEnumerable<Shape> Scatter(TownMap map)
    {
        const int margin = (int)(Sky.HazeEnd / TownMap.CellSize) - TownMap.Side / 2, side = TownMap.Side + 2 * margin;
        List<Vector2> standing = [], flowers = [];
        foreach (var index in Enumerable.Range(0, side * side).OrderBy(index => Numbers.Jitter(index)))
        {
            int x = index / side - margin, z = index % side - margin;
            var place = new Vector2(x + 0.5f, z + 0.5f) * TownMap.CellSize;
            var isOnMap = TownMap.CellAt(place) == (x, z);
            if (Vector2.Distance(place, TownMap.Middle) > Sky.HazeEnd - 3 || isOnMap && map.IsBuiltOn(x, z)) continue;
            float choice = Numbers.Jitter(x, z, 1), turn = 180 * Numbers.Jitter(x, z, 2), size = 1 + 0.2f * Numbers.Jitter(x, z, 3);
            switch (GroundPicture.TerrainAt(map, place))
            {
                case Terrain.Tree when (isOnMap || IsClearOfWays(map, place)) && Claim(standing, place, GapAt(place, isOnMap)):
                    yield return Tree(place, choice, turn, size);
                    break;
                case Terrain.Rock when Claim(standing, place, RockGap):
                    yield return Place(choice > 0.3f ? "crag" : "boulder", place, turn, size * 0.7f);
                    break;
                case Terrain.Grass when isOnMap && IsClearOfWays(map, place) && Claim(flowers, place, FlowerGap):
                    if (choice > 0.75f) yield return Place("pebbles", place, turn, 0.7f);
                    else yield return Place("flowers", place, turn, 1) with { Colors = choice > 0 ? s_pink : [] };
                    break;
            }
        }
    }

    /// <summary>Each kind of tree has its groves, with young trees between the old ones.</summary>
    static Shape Tree(Vector2 place, float choice, float turn, float size)
    {
        var grove = GroundPicture.Wobble(place + new Vector2(60, 0), 7) + 0.04f * choice;
        if (GroundPicture.Wobble(place, 11) + 0.1f * choice > 0.03f)
        {
            var conifer = grove > 0 ? "pine" : "spruce";
            return Place(choice > 0.6f ? "sapling" : conifer, place, turn, size * 0.95f);
        }
        return grove switch
        {
            > 0.1f => Place("birch", place, turn, size * 0.95f),
            > -0.04f => Place("oak", place, turn, size * 0.85f),
            > -0.13f => Place("oak", place, turn, size * 0.8f) with { Colors = s_autumn },
            _ => Place(choice > 0 ? "poplar" : "apple_tree", place, turn, size * 0.85f),
        };
    }

    /// <summary>Trees stand close in some places, and leave glades in others.</summary>
    static float GapAt(Vector2 place, bool isOnMap) =>
        (isOnMap ? TreeGap : FarTreeGap) * (1 - 1.1f * Math.Min(0, GroundPicture.Wobble(place, 4) + 0.05f));

    static bool IsClearOfWays(TownMap map, Vector2 place) =>
        !Array.Exists([Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY],
            way => GroundPicture.TerrainAt(map, place + way) is Terrain.Water or Terrain.Road);

    static bool Claim(List<Vector2> taken, Vector2 place, float gap)
    {
        if (taken.Exists(other => Vector2.DistanceSquared(other, place) < gap * gap)) return false;
        taken.Add(place);
        return true;
    }

    static Shape Place(TownMap.Ornament ornament) => Place(ornament.Model, ornament.Plot.Middle, ornament.Turn, 1);

    static Shape Place(string model, Vector2 place, float turn, float size) =>
        new() { Use = model, At = [place.X, 0, place.Y], Turn = [0, turn, 0], Size = [size] };
}
