using System.Numerics;

namespace Client.Tools.Editors.CityLayers;

/// <summary>The city editor's hexagons, which have flat tops and stand in columns. Odd columns lie half a cell further north.</summary>
sealed class HexCoordinate(float outer_radius)
{
    /// <summary>A hexagon's distance from centre to edge, as a share of that from centre to corner.</summary>
    public const float InnerShare = 0.8660254f;

    readonly float inner_radius = outer_radius * InnerShare, _columnWidth = 1.5f * outer_radius;

    public static int GetHexIdByCoords(Coord hex_position) => CellIds.Hexagons.Encode(hex_position);

    public static Coord GetCoordsByHexId(int hex_id) => CellIds.Hexagons.Decode(hex_id);

    public Vector3 GetPosition(Coord hex_position) =>
        new(hex_position.x * _columnWidth, 0, (2 * hex_position.y + (hex_position.x & 1)) * inner_radius);

    public Vector3 GetPosition(int hex_id) => GetPosition(GetCoordsByHexId(hex_id));

    /// <summary>
    /// Takes the nearest column, then the nearest row in it. Near a slanted edge that may be a neighbour; the exports count on this rule.
    /// </summary>
    public Coord FromPosition(Vector3 position)
    {
        var x = (int)MathF.Round(position.X / _columnWidth);
        return new Coord(x, (int)MathF.Round((position.Z - (x & 1) * inner_radius) / (2 * inner_radius)));
    }
}
