using System.Numerics;

namespace Packer.Models;

/// <summary>A convex polygon whose corners run clockwise when it is seen from outside.</summary>
/// <param name="Band">Its row in a solid, counted from the bottom.</param>
/// <param name="Side">Its place round a solid.</param>
sealed record Face(Corner[] Corners, int Band = 0, int Side = 0)
{
    /// <summary>Zero if the face has no area.</summary>
    public Vector3 Normal
    {
        get
        {
            var sum = Vector3.Zero;
            for (var i = 2; i < Corners.Length; i++)
                sum += Vector3.Cross(Corners[i - 1].Position - Corners[0].Position, Corners[i].Position - Corners[0].Position);
            return sum.LengthSquared() > 1e-16f ? Vector3.Normalize(sum) : Vector3.Zero;
        }
    }

    /// <summary>Corners that coincide are kept once, so that a quad at a cone's tip becomes a triangle.</summary>
    public static Face Through(IEnumerable<Vector3> points, int band = 0, int side = 0) =>
        new([.. points.Distinct().Select(point => new Corner(point))], band, side);

    public Face With(Func<Corner, Corner> change) => this with { Corners = [.. Corners.Select(change)] };

    public Face Reversed() => this with { Corners = [.. Enumerable.Reverse(Corners)] };

    /// <summary>The face still looks outwards if the matrix mirrors.</summary>
    public Face Placed(Matrix4x4 place)
    {
        if (!Matrix4x4.Invert(place, out var inverse)) throw new FormatException("a size must not be 0");
        var forNormals = Matrix4x4.Transpose(inverse);
        var placed = With(c => c with
        {
            Position = Vector3.Transform(c.Position, place),
            Normal = Vector3.Normalize(Vector3.TransformNormal(c.Normal, forNormals))
        });
        return place.GetDeterminant() < 0 ? placed.Reversed() : placed;
    }
}
