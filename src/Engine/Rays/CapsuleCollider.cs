using System.Numerics;
using Engine.Objects;

namespace Engine.Rays;

/// <summary>
/// A capsule. Under non-uniform scale, the height scales with the capsule's axis and the radius with the larger of the other two.
/// </summary>
public sealed class CapsuleCollider : Collider
{
    [Setting] public Vector3 Center { get; set; }
    [Setting] public float Radius { get; set; } = 0.5f;

    /// <summary>The total height, including the round ends.</summary>
    [Setting] public float Height { get; set; } = 2;

    [Setting] public Axis Axis { get; set; } = Axis.Y;

    public override Bounds Bounds
    {
        get
        {
            var (end, rod, radius) = InWorld();
            return Bounds.FromEdges(Vector3.Min(end, end + rod) - new Vector3(radius), Vector3.Max(end, end + rod) + new Vector3(radius));
        }
    }

    /// <summary>The capsule in world space: the centre of one round end, the vector to the other centre, and the radius.</summary>
    (Vector3 End, Vector3 Rod, float Radius) InWorld()
    {
        var scale = Vector3.Abs(Transform.WorldScale);
        var axis = (int)Axis;
        var radius = Radius * MathF.Max(scale[(axis + 1) % 3], scale[(axis + 2) % 3]);
        var rod = Vector3.Zero;
        rod[axis] = MathF.Max(0, Height * scale[axis] - 2 * radius);
        rod = Vector3.Transform(rod, Transform.Rotation);
        return (Transform.ToWorld(Center) - rod / 2, rod, radius);
    }

    internal override bool IsMetBy(in Ray ray, out float distance, out Vector3 normal)
    {
        var (end, rod, radius) = InWorld();
        var offset = ray.Origin - end;
        var length = rod.LengthSquared();
        // Project the ray onto the capsule's axis (0 at one end, 1 at the other): place is its start, speed its direction.
        var (place, speed) = length > 0 ? (Vector3.Dot(offset, rod) / length, Vector3.Dot(ray.Direction, rod) / length) : default;
        distance = float.PositiveInfinity;
        normal = default;
        if (radius <= 0 || (offset - rod * Math.Clamp(place, 0, 1)).Length() < radius) return false;
        if (Surface(offset - rod * place, ray.Direction - rod * speed, radius) is var side && place + speed * side is >= 0 and <= 1)
        {
            distance = side;
            normal = offset - rod * place + (ray.Direction - rod * speed) * side;
        }
        for (var i = 0; i < 2; i++)
        {
            var ball = Surface(offset - rod * i, ray.Direction, radius);
            if (ball < distance)
            {
                distance = ball;
                normal = offset - rod * i + ray.Direction * ball;
            }
        }
        normal /= radius;
        return distance < float.PositiveInfinity;
    }

    /// <summary>The smallest t at which start + way * t is at distance radius from the origin, or infinity if there is none.</summary>
    static float Surface(Vector3 start, Vector3 way, float radius)
    {
        float a = way.LengthSquared(), b = Vector3.Dot(way, start), c = start.LengthSquared() - radius * radius;
        var root = b * b - a * c;
        var at = (-b - MathF.Sqrt(root)) / a;
        return at >= 0 ? at : float.PositiveInfinity;           // also catches NaN
    }
}
