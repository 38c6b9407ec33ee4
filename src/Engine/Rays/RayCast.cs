using Engine.Objects;

namespace Engine.Rays;

/// <summary>Ray casts against all colliders. Main thread only.</summary>
public static class RayCast
{
    /// <summary>The default mask: all layers except IgnoredByRays.</summary>
    public const int UsualLayers = ~(1 << Layers.IgnoredByRays);

    /// <summary>A flag that scripts set. The engine has no physics simulation, and only stores it.</summary>
    public static bool AutoSimulation { get; set; } = true;

    /// <summary>The nearest hit.</summary>
    public static bool First(in Ray ray, out RayHit hit, float greatestDistance = float.PositiveInfinity, int layers = UsualLayers)
    {
        hit = default;
        return Fill(ray, new Span<RayHit>(ref hit), greatestDistance, layers) > 0;
    }

    /// <summary>All hits, nearest first.</summary>
    public static RayHit[] All(in Ray ray, float greatestDistance = float.PositiveInfinity, int layers = UsualLayers)
    {
        var hits = new RayHit[Collider.Shapes.Count];
        return hits[..Fill(ray, hits, greatestDistance, layers)];
    }

    /// <summary>Fills the span with the nearest hits and returns their count. The remaining elements are left unchanged.</summary>
    public static int Fill(in Ray ray, Span<RayHit> hits, float greatestDistance = float.PositiveInfinity, int layers = UsualLayers)
    {
        var count = 0;
        foreach (var collider in Collider.Shapes)
        {
            if ((layers & 1 << collider.SceneObject.Layer) == 0) continue;
            if (!collider.IsMetBy(ray, out var distance, out var normal) || distance > greatestDistance) continue;
            var place = count;
            while (place > 0 && hits[place - 1].Distance > distance) place--;
            if (place == hits.Length) continue;
            if (count < hits.Length) count++;
            hits[place..(count - 1)].CopyTo(hits[(place + 1)..]);
            hits[place] = new RayHit(ray.At(distance), normal, distance, collider);
        }
        return count;
    }
}
