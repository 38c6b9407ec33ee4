using System.Numerics;

namespace Client.Tools.Editors.Zones;

/// <summary>The column and row of a cell in the zone editor. Among hexagons, odd rows lie half a cell further right.</summary>
readonly record struct HexCoordinates(int x, int z)
{
    public static HexCoordinates FromOffsetCoordinates(Coord cell) => new(cell.x, cell.y);

    /// <summary>The hexagon that contains a point of the grid's space.</summary>
    public static HexCoordinates FromPosition(Vector3 position)
    {
        float across = position.X / (2 * HexMetrics.innerRadius), along = position.Z / (3 * HexMetrics.outerRadius);
        var cube = new Vector3(across - along, -across - along, 2 * along);
        var whole = Vector3.Round(cube);
        var error = Vector3.Abs(cube - whole);

        // The three must add up to 0, so the one that was rounded furthest follows from the others.
        if (error.X > error.Y && error.X > error.Z) whole.X = -whole.Y - whole.Z;
        else if (error.Z > error.Y) whole.Z = -whole.X - whole.Y;
        return CubeToOddR((int)whole.X, (int)whole.Z);
    }

    /// <summary>The square whose centre is nearest.</summary>
    public static HexCoordinates FromSquarePosition(Vector3 position) => new((int)MathF.Round(position.X), (int)MathF.Round(position.Z));

    public static HexCoordinates CubeToOddR(int cubeX, int cubeZ) => new(cubeX + (cubeZ >> 1), cubeZ);

    public Coord ToCell() => new(x, z);

    public Vector2 GetCenterWorldPos(float sideLength) =>
        new((float)(ZoneExport.sqrt3 * (2 * x + (z & 1)) * 0.5 * sideLength), z * 1.5f * sideLength);

    public override string ToString() => FormattableString.Invariant($"({x}, {-x - z}, {z})");

    public string ToStringOnSeparateLines() => FormattableString.Invariant($"{x}\n{-x - z}\n{z}");

    /// <summary>A hexagon's label: its coordinates as the export turns them, and its id.</summary>
    public string ToStringNumberic() => FormattableString.Invariant($"{-z},{x}\n{CellIds.Hexagons.Encode(new Coord(-z, x))}");
}
