using System.Numerics;
using Engine;

namespace ZorvGame;

/// <summary>Turns the directions of the battle logic into rotations.</summary>
static class Facing
{
    public static bool IsDirection(Vector3 dir) => dir.LengthSquared() >= 1e-10f;

    /// <summary>The rotation that looks along the direction; none for the zero vector.</summary>
    public static Quaternion Along(Vector3 dir) => IsDirection(dir) ? Maths.LookRotation(dir, Vector3.UnitY) : Quaternion.Identity;

    /// <summary>Like Along, as Euler angles in degrees.</summary>
    public static Vector3 AnglesAlong(Vector3 dir) => Maths.ToEuler(Along(dir));

    /// <summary>The vector at length 1, or zero if it is too short to have a direction.</summary>
    public static Vector3 Unit(Vector3 vector) => IsDirection(vector) ? Vector3.Normalize(vector) : Vector3.Zero;
}
