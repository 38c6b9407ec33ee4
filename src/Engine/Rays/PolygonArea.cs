using System.Numerics;
using Engine.Objects;

namespace Engine.Rays;

/// <summary>A polygon in the object's xy plane, for point-in-polygon tests. Ray casts ignore it.</summary>
public sealed class PolygonArea : Behaviour
{
    /// <summary>The corners in order. The last is joined to the first.</summary>
    [Setting] public Vector2[] Points { get; set; } = [];

    /// <summary>Whether the polygon contains a point given in world x and y.</summary>
    public bool Contains(Vector2 point)
    {
        var local = Transform.ToLocal(new Vector3(point, Transform.Position.Z));
        var inside = false;
        for (int i = 0, last = Points.Length - 1; i < Points.Length; last = i++)
        {
            Vector2 a = Points[last], b = Points[i];
            // Even-odd rule: count the edges that cross to the right of the point.
            if (a.Y > local.Y != b.Y > local.Y && local.X < a.X + (b.X - a.X) * (local.Y - a.Y) / (b.Y - a.Y)) inside = !inside;
        }
        return inside;
    }
}
