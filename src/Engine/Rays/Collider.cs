using System.Numerics;
using Engine.Objects;

namespace Engine.Rays;

/// <summary>A shape that rays meet as long as it is on. It is always where its object is.</summary>
public abstract class Collider : Behaviour
{
    internal static readonly List<Collider> Shapes = [];

    /// <summary>Those that are on.</summary>
    public static IReadOnlyList<Collider> All => Shapes;

    /// <summary>Only kept: rays meet triggers too.</summary>
    [Setting] public bool IsTrigger { get; set; }

    /// <summary>The box around it in the world.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Where a ray comes in from outside; a shape that holds the ray's start isn't met.</summary>
    internal abstract bool IsMetBy(in Ray ray, out float distance, out Vector3 normal);

    protected override void OnEnable() => Shapes.Add(this);

    protected override void OnDisable() => Shapes.Remove(this);

    /// <summary>The ray in this object's space, where distances stay those of the world. Fails if the object is flat.</summary>
    private protected bool ToLocal(in Ray ray, out Vector3 start, out Vector3 direction, out Matrix4x4 toLocal)
    {
        var isSolid = Matrix4x4.Invert(Transform.World, out toLocal);
        start = Vector3.Transform(ray.Origin, toLocal);
        direction = Vector3.TransformNormal(ray.Direction, toLocal);
        return isSolid;
    }

    private protected static Vector3 NormalToWorld(Vector3 normal, in Matrix4x4 toLocal) =>
        Vector3.Normalize(Vector3.TransformNormal(normal, Matrix4x4.Transpose(toLocal)));
}
