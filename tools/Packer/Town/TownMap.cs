using System.Numerics;

namespace Packer.Town;

/// <summary>
/// The town's map in memory, whatever files it came from. Everything that the packer makes of the town is made from this, so that ground,
/// walk grid and fog can't disagree. Cells are half a unit wide and indexed [x, z] from the south-west corner, which is the world's origin.
/// </summary>
sealed class TownMap
{
    public const int Side = 78;
    public const float CellSize = 0.5f;

    /// <summary>The cells that a building or an ornament stands on, from its south-west one.</summary>
    public readonly record struct Plot(int X, int Z, int Width, int Depth)
    {
        /// <summary>In world units.</summary>
        public Vector2 Middle => new Vector2(X + Width / 2f, Z + Depth / 2f) * CellSize;

        public bool Contains(int x, int z) => x >= X && x < X + Width && z >= Z && z < Z + Depth;
    }

    /// <param name="Id">Its key in the server's tables, and the start of its models' names.</param>
    public sealed record Building(string Id, Plot Plot);

    /// <param name="Model">The name of a recipe.</param>
    /// <param name="Turn">In degrees.</param>
    /// <param name="IsWalkable">Null for one that neither blocks its cells nor opens them.</param>
    /// <param name="Part">The part of the scenery that scripts show together with it; empty for what always shows.</param>
    public sealed record Ornament(string Model, Plot Plot, float Turn, bool? IsWalkable, string Part = "");

    public static Vector2 Middle => new(Side * CellSize / 2);

    public Terrain[,] Ground { get; } = new Terrain[Side, Side];

    /// <summary>Each cell's area id. Area 0 is open from the start, the others lie under fog.</summary>
    public byte[,] Areas { get; } = new byte[Side, Side];

    /// <summary>Where an area's sign stands, in cells. Without an entry that lies in the area, it stands in the area's middle.</summary>
    public Dictionary<int, Vector2> Signs { get; } = [];

    /// <summary>How many cells a building's name is moved from its usual place, before the middle of the building's south side.</summary>
    public Dictionary<string, Vector2> Names { get; } = [];

    /// <summary>What can be found in the areas, by their ids. Each is a part "find_ID" of the scenery.</summary>
    public Dictionary<int, Plot> Finds { get; } = [];

    /// <summary>The buildings' levels that bring something to the town. Each is a part "ID_LEVEL" of the scenery.</summary>
    public List<(string Building, int Level)> Growth { get; } = [];

    public List<Building> Buildings { get; } = [];
    public List<Ornament> Ornaments { get; } = [];

    public static IEnumerable<(int X, int Z)> Cells => Enumerable.Range(0, Side * Side).Select(i => (i / Side, i % Side));

    /// <summary>The cell under a world position. Beyond the map it is the nearest cell of the edge.</summary>
    public static (int X, int Z) CellAt(Vector2 place) =>
        (Math.Clamp((int)(place.X / CellSize), 0, Side - 1), Math.Clamp((int)(place.Y / CellSize), 0, Side - 1));

    /// <summary>
    /// Whether people can walk here in a new town. The outer ring is never walkable, because the client's line walk doesn't enter it.
    /// </summary>
    public bool CanWalk(int x, int z) => CanWalk(x, z, shownPart: "");

    /// <summary>The cells on which people can walk only while a part of the scenery shows, such as those of a pier.</summary>
    public IEnumerable<(int X, int Z)> CarriedBy(string part) =>
        Cells.Where(cell => !CanWalk(cell.X, cell.Z) && CanWalk(cell.X, cell.Z, part));

    /// <summary>A part that blocks its cells does so from the start, so that nobody stands where a house will be.</summary>
    bool CanWalk(int x, int z, string shownPart)
    {
        if (x is <= 0 or >= Side - 1 || z is <= 0 or >= Side - 1) return false;
        if (Buildings.Exists(building => building.Plot.Contains(x, z))) return false;
        var ornament = Ornaments.Find(item => item.Plot.Contains(x, z)
            && (item.IsWalkable == false || item.IsWalkable == true && (item.Part == "" || item.Part == shownPart)));
        return ornament?.IsWalkable ?? Ground[x, z] is Terrain.Grass or Terrain.Road && !IsInSurf(x, z);
    }

    /// <summary>The shore is drawn smoothly, and so cuts off the cells that reach further into the water than their neighbours.</summary>
    bool IsInSurf(int x, int z)
    {
        const int onStraightShore = 3;
        var waters = 0;
        for (var column = x - 1; column <= x + 1; column++)
            for (var row = z - 1; row <= z + 1; row++)
                if (Ground[column, row] == Terrain.Water) waters++;
        return waters > onStraightShore;
    }

    public bool IsBuiltOn(int x, int z) => Buildings.Exists(building => building.Plot.Contains(x, z))
        || Ornaments.Exists(ornament => ornament.Plot.Contains(x, z));

    /// <summary>
    /// Throws a FormatException for the first building that can't stand where it is, and for an ornament that waits for an unknown one.
    /// </summary>
    public void Check()
    {
        foreach (var (building, level) in Growth)
            if (!Buildings.Exists(known => known.Id == building))
                throw new FormatException($"ornaments come with level {level} of '{building}', which is no building");
        foreach (var building in Buildings)
        {
            var cells = Cells.Where(cell => building.Plot.Contains(cell.X, cell.Z)).ToList();
            if (cells.Count == 0 || cells.Count != building.Plot.Width * building.Plot.Depth)
                throw new FormatException($"the building '{building.Id}' doesn't lie within the map");
            if (Buildings.Find(other => !ReferenceEquals(other, building)
                && (other.Id == building.Id || cells.Exists(cell => other.Plot.Contains(cell.X, cell.Z)))) is { } rival)
                throw new FormatException($"the buildings '{building.Id}' and '{rival.Id}' overlap or have the same id");
            foreach (var (x, z) in cells)
                if (ObstacleAt(x, z) is { } obstacle)
                    throw new FormatException(
                        $"the building '{building.Id}' stands on {obstacle}, at the city editor's cell {EditorExports.EditorCell(x, z)}");
        }
    }

    /// <summary>What keeps a building off a cell; null if nothing does. Flowers don't.</summary>
    string? ObstacleAt(int x, int z)
    {
        if (Ground[x, z] is Terrain.Tree or Terrain.Rock) return "a tree or rock";
        var ornament = Ornaments.Find(ornament => ornament.IsWalkable != null && ornament.Plot.Contains(x, z));
        return ornament == null ? null : $"the ornament '{ornament.Model}'";
    }
}
