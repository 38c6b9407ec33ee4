using System.Numerics;

namespace ZorvGame;

/// <summary>Float geometry for the joystick. Its results differ between machines, so the battle logic must not use it.</summary>
static class CAlgo
{
    /// <summary>For a unit vector s and p = (0, 1), the clockwise angle of s from forward, in whole degrees from 0 to 359.</summary>
    public static float angle(Vector3 s, Vector2 p) => Math.Abs((int)((float)Math.Atan2(s.Z - p.Y, s.X - p.X) * 360f / 3.14159f));
}
