using Client.Tools.Editors;
using Client.Tools.Editors.CityLayers;
using Client.Tools.Editors.Zones;

namespace Packer.Town;

/// <summary>
/// Reads what the editors export into the town's map. The editors count their cells from the town's middle, and the map from its corner:
/// only this class converts. A mistake is a FormatException.
/// </summary>
static class EditorExports
{
    const int Middle = TownMap.Side / 2;

    /// <summary>The backgrounds of the gem layer.</summary>
    const int Flowers = 1, Earth = 2;

    /// <summary>A cell of the map as the editors count it.</summary>
    public static Coord EditorCell(int x, int z) => new(x - Middle, z - Middle);

    /// <summary>The city editor's export: for each area a line with its id and, in quotes, its runs.</summary>
    public static void AddAreas(TownMap map, string text)
    {
        foreach (var line in Lines(text).Skip(1))
        {
            if (line.Split(',', 2) is not [var id, var runs])
                throw new FormatException($"'{line}' should be an area's id and its rectangles");
            Paint(map, id, CellRange.ParseAll(runs.Trim('"')).SelectMany(static run => run.Cells));
        }
    }

    /// <summary>The zone editor's export: a line "ID:" for each area, and one with its runs, which are turned by a quarter.</summary>
    public static void AddHexagonAreas(TownMap map, string text)
    {
        var id = "";
        foreach (var line in Lines(text))
        {
            if (line.EndsWith(':')) id = line[..^1];
            else Paint(map, id, CellRange.ParseAll(line).SelectMany(static run => run.Cells)
                .Select(static cell => new Coord(cell.y, -cell.x)));
        }

        // The board is a little smaller than the town. Its edge is continued, or a strip of open land would run round the fog.
        var first = Middle + ZoneExport.Board.Start.x;
        var last = Middle - ZoneExport.Board.Start.x;
        foreach (var (x, z) in TownMap.Cells) map.Areas[x, z] = map.Areas[Math.Clamp(x, first, last), Math.Clamp(z, first, last)];
    }

    public static void AddBuildings(TownMap map, string text, Dictionary<int, string> names)
    {
        foreach (var line in Lines(text).Skip(1))
        {
            if (RecordFile.Numbers(line) is not [var id, var cellId, > 0 and var width, > 0 and var depth, _])
                throw new FormatException($"'{line}' should be id, cell, width, height and repair");
            var cell = GridCoordinate.GetCoordsByGridId(cellId);
            var name = names.GetValueOrDefault(id)
                ?? throw new FormatException($"the building {id} has no name among the map's \"buildingNames\"");
            map.Buildings.Add(new TownMap.Building(name, new TownMap.Plot(cell.x + Middle, cell.y + Middle, width, depth)));
        }
    }

    /// <summary>
    /// A gem is a model that blocks the cell at its hexagon's centre. A background is flowers there, or bare earth on the whole hexagon.
    /// </summary>
    public static void AddGems(TownMap map, string text, string[] models)
    {
        foreach (var line in Lines(text).Skip(1))
        {
            if (RecordFile.Numbers(line) is not [_, var hexId, _, _, var type, >= 0 and <= Earth and var background, _]
                || type < HexGemData.NoGem || type >= models.Length)
                throw new FormatException(
                    $"'{line}' should be seven numbers, with a type below {models.Length} and a background up to {Earth}");
            var centre = CityEditorParam.GridCoordinate.FromPosition(CityEditorParam.HexCoordinate.GetPosition(hexId));
            var plot = new TownMap.Plot(centre.x + Middle, centre.y + Middle, 1, 1);
            var turn = hexId * 47 % 360;
            if (type != HexGemData.NoGem) map.Ornaments.Add(new TownMap.Ornament(models[type], plot, turn, IsWalkable: false));
            if (background == Flowers) map.Ornaments.Add(new TownMap.Ornament("flowers", plot, turn, IsWalkable: null));
            if (background != Earth) continue;
            foreach (var (x, z) in TownMap.Cells)
                if (map.Ground[x, z] == Terrain.Grass && HexAt(x, z) == hexId) map.Ground[x, z] = Terrain.Road;
        }
    }

    static int HexAt(int x, int z) => HexCoordinate.GetHexIdByCoords(
        CityEditorParam.HexCoordinate.FromPosition(CityEditorParam.GridCoordinate.GetPosition(EditorCell(x, z))));

    static void Paint(TownMap map, string id, IEnumerable<Coord> cells)
    {
        var area = RecordFile.Numbers(id) is [>= 0 and <= byte.MaxValue and var number]
            ? (byte)number
            : throw new FormatException($"'{id}' is no area's id from 0 to {byte.MaxValue}");
        var town = CellRange.Centred(TownMap.Side, TownMap.Side);
        foreach (var cell in cells)
            map.Areas[cell.x + Middle, cell.y + Middle] = town.Contains(cell)
                ? area
                : throw new FormatException($"the cell {cell} lies outside the town");
    }

    static string[] Lines(string text) => text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
}
