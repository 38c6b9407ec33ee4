using System.Numerics;

namespace Engine.Rays;

/// <summary>Where a ray hit a collider. It is the default value if nothing was hit.</summary>
public readonly record struct RayHit(Vector3 Point, Vector3 Normal, float Distance, Collider? Collider);
