using System.Numerics;
using Engine.Objects;

namespace Client.Common;

static class TransformExtend
{
    public static Vector3 InverseTransformPoint(this Transform transform, Vector2 point) => transform.ToLocal(new Vector3(point, 0));

    /// <summary>Puts the object at its parent's origin, unrotated and unscaled.</summary>
    internal static void ResetLocal(this Transform transform)
    {
        transform.LocalPosition = Vector3.Zero;
        transform.LocalRotation = Quaternion.Identity;
        transform.LocalScale = Vector3.One;
    }
}
