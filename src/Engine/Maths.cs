using System.Numerics;

namespace Engine;

/// <summary>
/// Maths that System.Numerics lacks. The space is left-handed (x right, y up, z forward), and angles are in degrees. Matrices use
/// row vectors: world = local * parent.
/// </summary>
public static class Maths
{
    public const float DegreesToRadians = MathF.PI / 180;
    public const float RadiansToDegrees = 180 / MathF.PI;

    /// <summary>The squared distance below which two vectors count as equal.</summary>
    const float NearSquared = 9.9999994e-11f;

    public static bool Same(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) < NearSquared;

    public static bool Same(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < NearSquared;

    /// <summary>A rotation from Euler angles, applied about z first, then x, then y.</summary>
    public static Quaternion FromEuler(Vector3 degrees)
    {
        var r = degrees * DegreesToRadians;
        return Quaternion.CreateFromYawPitchRoll(r.Y, r.X, r.Z);
    }

    /// <summary>The inverse of FromEuler. Each angle is in the range [0, 360).</summary>
    public static Vector3 ToEuler(Quaternion q)
    {
        var sinX = 2 * (q.W * q.X - q.Y * q.Z);
        Vector3 radians;
        if (MathF.Abs(sinX) > 0.99999f)        // gimbal lock: y and z rotate about the same axis
            radians = new Vector3(MathF.CopySign(MathF.PI / 2, sinX),
                MathF.Atan2(2 * (q.W * q.Y - q.X * q.Z), 1 - 2 * (q.Y * q.Y + q.Z * q.Z)), 0);
        else
            radians = new Vector3(
                MathF.Asin(sinX),
                MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)),
                MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)));
        return new Vector3(Turn(radians.X), Turn(radians.Y), Turn(radians.Z));

        static float Turn(float radians)
        {
            var degrees = radians * RadiansToDegrees;
            if (degrees < 0) degrees += 360;
            return degrees is >= 360 or < 0.0001f ? 0 : degrees;
        }
    }

    /// <summary>The rotation whose z axis points along forward and whose y axis is as near to up as it can be.</summary>
    public static Quaternion LookRotation(Vector3 forward, Vector3 up)
    {
        if (forward.LengthSquared() < 1e-12f) return Quaternion.Identity;
        var z = Vector3.Normalize(forward);
        var x = Vector3.Cross(up, z);
        if (x.LengthSquared() < 1e-12f) x = Vector3.Cross(MathF.Abs(z.Y) > 0.9f ? Vector3.UnitZ * -MathF.Sign(z.Y) : Vector3.UnitY, z);
        x = Vector3.Normalize(x);
        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            x.X, x.Y, x.Z, 0,
            y.X, y.Y, y.Z, 0,
            z.X, z.Y, z.Z, 0,
            0, 0, 0, 1));
    }

    /// <summary>Moves a point by at most a distance. It lands exactly on the target when that is within reach.</summary>
    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float distance)
    {
        var left = Vector3.Distance(from, to);
        return left == 0 || left <= distance ? to : from + (to - from) * (distance / left);
    }

    /// <summary>Turns a rotation by at most an angle, the short way round.</summary>
    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float degrees)
    {
        var dot = MathF.Abs(Quaternion.Dot(from, to));
        var left = dot > 0.999999f ? 0 : 2 * MathF.Acos(dot) * RadiansToDegrees;
        return left == 0 || left <= degrees ? to : Quaternion.Normalize(Quaternion.Slerp(from, to, degrees / left));
    }

    /// <summary>The point of the Bezier curve with these control points, for t from 0 to 1.</summary>
    public static Vector3 Bezier(ReadOnlySpan<Vector3> controls, float t)
    {
        var points = controls.Length <= 32 ? stackalloc Vector3[controls.Length] : new Vector3[controls.Length];
        controls.CopyTo(points);
        for (var count = points.Length - 1; count > 0; count--)
            for (var i = 0; i < count; i++) points[i] = Vector3.Lerp(points[i], points[i + 1], t);
        return points[0];
    }

    /// <summary>The matrix that scales, then rotates, then translates.</summary>
    public static Matrix4x4 Compose(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var m = Matrix4x4.CreateFromQuaternion(rotation);
        m.M11 *= scale.X; m.M12 *= scale.X; m.M13 *= scale.X;
        m.M21 *= scale.Y; m.M22 *= scale.Y; m.M23 *= scale.Y;
        m.M31 *= scale.Z; m.M32 *= scale.Z; m.M33 *= scale.Z;
        m.Translation = position;
        return m;
    }
}
