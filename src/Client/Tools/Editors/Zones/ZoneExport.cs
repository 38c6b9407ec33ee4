using System.Numerics;
using Engine;

namespace Client.Tools.Editors.Zones;

/// <summary>
/// Turns painted hexagons into runs of squares for each colour's name. The export is turned by a quarter: the square (X, Y) is written
/// as (-Y, X). Only squares on the board reach it.
/// </summary>
sealed class ZoneExport
{
    public static readonly double sqrt3 = Math.Sqrt(3);
    public static readonly CellRange Board = CellRange.Centred(75, 75);

    /// <param name="hexagons">Each with its colour's name.</param>
    /// <param name="HexSize">The side length in the last test of isPointInHex.</param>
    public ZoneExport(IEnumerable<(HexCoordinates Hex, string Name)> hexagons, float HexSize = HexMetrics.outerRadius)
    {
        var names = new Dictionary<Coord, string>();
        foreach (var (hex, name) in hexagons)
        {
            linkListDic.TryAdd(name, []);
            foreach (var square in GetHexSquare(hex, HexMetrics.outerRadius, HexSize))
            {
                var turned = new Coord(-square.y, square.x);
                if (!names.TryAdd(turned, name)) Log.Error("editor", "[Hex2Square]生成 有重复");
                if (!Board.Contains(turned)) Dropped[name] = Dropped.GetValueOrDefault(name) + 1;
            }
        }
        foreach (var (name, run) in Board.Runs(cell => names.GetValueOrDefault(cell)))
            if (name != null) linkListDic[name].Add(run);
    }

    /// <summary>The runs of each name, in the order in which the names were met.</summary>
    public OrderedDictionary<string, List<CellRange>> linkListDic { get; } = [];

    /// <summary>How many squares of each name lie outside the board.</summary>
    public Dictionary<string, int> Dropped { get; } = [];

    public string Text => string.Concat(
        linkListDic.Select(static entry => $"{entry.Key}:\n{string.Join('#', entry.Value)}{(entry.Value.Count > 0 ? "\n" : "")}\n"));

    /// <summary>The whole points that a hexagon covers. A point on a border belongs to only one of the neighbours.</summary>
    public static IEnumerable<Coord> GetHexSquare(HexCoordinates hex, float sideLength, float hexSize)
    {
        var centre = hex.GetCenterWorldPos(sideLength);
        var half = (float)(sideLength * 0.5 * sqrt3);
        for (var x = (int)MathF.Ceiling(centre.X - half); x <= centre.X + half; x++)
            for (var y = (int)MathF.Ceiling(centre.Y - sideLength); y <= centre.Y + sideLength; y++)
                if (isPointInHex(centre, sideLength, new Vector2(x, y), hexSize)) yield return new Coord(x, y);
    }

    /// <summary>The name of the palette's nearest colour; of equally near ones, the first.</summary>
    public static string GetColorName(Color targetColor, IReadOnlyList<ColorInfo> palette)
    {
        var same = palette.FirstOrDefault(entry => entry.color == targetColor);
        var nearest = same ?? palette.MinBy(entry => GetColorDistance(entry.color, targetColor));
        return nearest!.colorName;
    }

    static float GetColorDistance(Color a, Color b) => Vector3.Distance(a.ToVector().AsVector3(), b.ToVector().AsVector3());

    /// <summary>
    /// The exact comparisons decide the border: a hexagon has its top corner and its right edge, but not its left edge or lower corners.
    /// </summary>
    static bool isPointInHex(Vector2 h, float side, Vector2 p, float hexSize)
    {
        float b = side * 0.5f, c = (float)(b * sqrt3);
        if (p == h + new Vector2(c, b) || p == h + new Vector2(0, side)) return true;
        if (p.X == h.X - c || p == h + new Vector2(c, -b)) return false;
        if (h.Y - b < p.Y && p.Y <= h.Y + b && h.X - c < p.X && p.X <= h.X + c) return true;
        return MathF.Abs(p.Y - h.Y) - hexSize / 2 < hexSize / 2 - MathF.Abs(p.X - h.X) / sqrt3;
    }
}
