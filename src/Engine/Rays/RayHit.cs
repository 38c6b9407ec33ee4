using System.Numerics;

namespace Engine.Rays;

/// <summary>Where a ray met a collider. All zeros if it met none.</summary>
public readonly record struct RayHit(Vector3 Point, Vector3 Normal, float Distance, Collider? Collider);
