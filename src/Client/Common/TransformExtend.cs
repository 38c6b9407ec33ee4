using System.Numerics;
using Engine.Objects;

namespace Client.Common;

static class TransformExtend
{
    public static Vector3 InverseTransformPoint(this Transform transform, Vector2 point) => transform.ToLocal(new Vector3(point, 0));
}
