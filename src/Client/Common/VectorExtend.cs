using System.Numerics;
using Engine.Objects;

namespace Client.Common;

/// <summary>Vector operators as named methods, for scripts.</summary>
static class VectorExtend
{
    public static Vector2 Clone(this Vector2 v) => v;
    public static Vector3 Clone(this Vector3 v) => v;
    public static Vector4 Clone(this Vector4 v) => v;

    public static Vector2 Add(this Vector2 v, Vector2 b) => v + b;
    public static Vector3 Add(this Vector3 v, Vector3 b) => v + b;
    public static Vector4 Add(this Vector4 v, Vector4 b) => v + b;

    public static Vector2 Sub(this Vector2 v, Vector2 b) => v - b;
    public static Vector3 Sub(this Vector3 v, Vector3 b) => v - b;
    public static Vector4 Sub(this Vector4 v, Vector4 b) => v - b;

    public static Vector2 Mul(this Vector2 v, float f) => v * f;
    public static Vector3 Mul(this Vector3 v, float f) => v * f;
    public static Vector4 Mul(this Vector4 v, float f) => v * f;
    public static Vector3 Mul(this Vector3 v, Quaternion rotation) => Vector3.Transform(v, rotation);

    public static Vector2 Div(this Vector2 v, float f) => v / f;
    public static Vector3 Div(this Vector3 v, float f) => v / f;
    public static Vector4 Div(this Vector4 v, float f) => v / f;

    public static float SqrMagnitude(this Vector2 v) => v.LengthSquared();
    public static float SqrMagnitude(this Vector3 v) => v.LengthSquared();
    public static float SqrMagnitude(this Vector4 v) => v.LengthSquared();

    public static float Angle(this Vector2 v, Vector2 b) => Angle(Vector2.Dot(v, b), v.LengthSquared(), b.LengthSquared());
    public static float Angle(this Vector3 v, Vector3 b) => Angle(Vector3.Dot(v, b), v.LengthSquared(), b.LengthSquared());

    /// <summary>The vector at length 1, or zero if it is too short to have a direction.</summary>
    internal static Vector3 NormalizedOrZero(this Vector3 v) => v.Length() > 1e-5f ? Vector3.Normalize(v) : Vector3.Zero;

    /// <summary>The angle in degrees, or 0 if either vector has zero length.</summary>
    static float Angle(float dot, float squareA, float squareB)
    {
        var lengths = MathF.Sqrt(squareA * squareB);
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(dot / lengths, -1, 1)) * 57.29578f;
    }

    public static string ToString(Vector3 v) => $"[{v.X},{v.Y},{v.Z}]";

    /// <summary>Only creates an empty object. It exists because some scripts still call it.</summary>
    public static void Test() => _ = new SceneObject("object");
}
