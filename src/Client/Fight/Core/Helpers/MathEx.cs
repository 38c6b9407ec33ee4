using System.Numerics;

namespace ZorvGame;

/// <summary>Float geometry for the battle camera. Its results differ between machines, so the battle logic must not use it.</summary>
static class MathEx
{
    public static void Rotate(ref Vector2 v, float radians)
    {
        (float sin, float cos) = MathF.SinCos(radians);
        v = new Vector2(cos * v.X - sin * v.Y, sin * v.X + cos * v.Y);
    }
}
