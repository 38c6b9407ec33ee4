using System.Numerics;

namespace Client.City.Paths;

/// <summary>The column and row of a walk grid's cell.</summary>
readonly record struct GridCell(int x, int y)
{
    /// <summary>Cells are half a unit wide, counted from the origin of the figures' parent.</summary>
    internal static GridCell At(Vector3 local) => new((int)MathF.Floor(2 * local.X), (int)MathF.Floor(2 * local.Z));

    /// <summary>Truncates coordinates that were given as floats.</summary>
    internal static GridCell From(Vector2 coordinates) => new((int)coordinates.X, (int)coordinates.Y);
}
