using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.Rays;

/// <summary>A collider made of a mesh's triangles. Rays hit only front faces.</summary>
public sealed class MeshCollider : Collider
{
    [Setting] public Mesh? Mesh { get; set; }

    public override Bounds Bounds => Mesh.IsAlive() ? Mesh.Bounds.Transformed(Transform.World) : new Bounds(Transform.Position, default);

    internal override bool IsMetBy(in Ray ray, out float distance, out Vector3 normal)
    {
        distance = float.PositiveInfinity;
        normal = default;
        if (!Mesh.IsAlive() || !ToLocal(ray, out var start, out var direction, out var toLocal)
            || !Mesh.Bounds.IsMetBy(start, direction, out _, out _)) return false;
        var points = Mesh.Positions;
        var corners = Mesh.Triangles;
        for (var i = 0; i + 2 < corners.Length; i += 3)
        {
            var a = points[corners[i]];
            Vector3 toB = points[corners[i + 1]] - a, toC = points[corners[i + 2]] - a;
            var front = Vector3.Cross(toB, toC);
            var slope = -Vector3.Dot(direction, front);
            if (slope <= 0) continue;                           // back face, or parallel to the ray
            var offset = start - a;
            var at = Vector3.Dot(offset, front) / slope;
            if (at < 0 || at >= distance) continue;
            // Barycentric coordinates of the hit. It is inside the triangle if both, and their sum, are between 0 and 1.
            var turned = Vector3.Cross(offset, direction);
            float b = Vector3.Dot(toC, turned) / slope, c = -Vector3.Dot(toB, turned) / slope;
            if (b < 0 || c < 0 || b + c > 1) continue;
            distance = at;
            normal = front;
        }
        if (float.IsInfinity(distance)) return false;
        normal = NormalToWorld(normal, toLocal);
        return true;
    }
}
