using System.Numerics;

namespace Engine;

/// <summary>An axis-aligned bounding box.</summary>
public record struct Bounds(Vector3 Center, Vector3 Extents)
{
    public readonly Vector3 Min => Center - Extents;
    public readonly Vector3 Max => Center + Extents;
    public readonly Vector3 Size => Extents * 2;

    public static Bounds FromEdges(Vector3 min, Vector3 max) => new((min + max) / 2, (max - min) / 2);

    public readonly Bounds Including(Vector3 point) => FromEdges(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public readonly Bounds Including(Bounds other) => FromEdges(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public readonly bool Overlaps(Bounds other)
    {
        var gap = Vector3.Abs(Center - other.Center) - Extents - other.Extents;
        return gap.X <= 0 && gap.Y <= 0 && gap.Z <= 0;
    }

    /// <summary>
    /// Tests a ray against the box. enter holds the entry distance for each axis (all negative if the start is inside), and leave the exit
    /// distance. Distances are multiples of direction, which needn't be normalised.
    /// </summary>
    public readonly bool IsMetBy(Vector3 start, Vector3 direction, out Vector3 enter, out float leave)
    {
        var toMin = (Min - start) / direction;
        var toMax = (Max - start) / direction;
        enter = Vector3.MinNumber(toMin, toMax);
        var far = Vector3.MaxNumber(toMin, toMax);
        leave = MathF.Min(far.X, MathF.Min(far.Y, far.Z));
        return leave >= 0 && leave >= MathF.Max(enter.X, MathF.Max(enter.Y, enter.Z));
    }

    /// <summary>The axis-aligned box that encloses this one after the transformation.</summary>
    public readonly Bounds Transformed(in Matrix4x4 matrix)
    {
        var x = Vector3.Abs(new Vector3(matrix.M11, matrix.M12, matrix.M13)) * Extents.X;
        var y = Vector3.Abs(new Vector3(matrix.M21, matrix.M22, matrix.M23)) * Extents.Y;
        var z = Vector3.Abs(new Vector3(matrix.M31, matrix.M32, matrix.M33)) * Extents.Z;
        return new Bounds(Vector3.Transform(Center, matrix), x + y + z);
    }
}
