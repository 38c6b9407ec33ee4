using System.Numerics;
using Engine.Objects;

namespace Engine.Rays;

public sealed class BoxCollider : Collider
{
    [Setting] public Vector3 Center { get; set; }
    [Setting] public Vector3 Size { get; set; } = Vector3.One;

    Bounds Local => new(Center, Vector3.Abs(Size) / 2);

    public override Bounds Bounds => Local.Transformed(Transform.World);

    internal override bool IsMetBy(in Ray ray, out float distance, out Vector3 normal)
    {
        distance = 0;
        normal = default;
        if (!ToLocal(ray, out var start, out var direction, out var toLocal) || !Local.IsMetBy(start, direction, out var enter, out _))
            return false;
        var side = enter.Y >= enter.Z ? 1 : 2;
        if (enter.X >= enter.Y && enter.X >= enter.Z) side = 0;
        distance = enter[side];
        normal[side] = -MathF.Sign(direction[side]);
        normal = NormalToWorld(normal, toLocal);
        return distance is >= 0 and < float.PositiveInfinity;          // it is infinite for a ray without a direction
    }
}
