namespace Engine;

public static class Noise
{
    /// <summary>Two-dimensional Perlin noise from 0 to 1. It is 0.5 wherever both coordinates are whole numbers.</summary>
    public static float Perlin(float x, float y)
    {
        int left = (int)MathF.Floor(x), bottom = (int)MathF.Floor(y);
        float dx = x - left, dy = y - bottom;
        var below = float.Lerp(Slope(left, bottom, dx, dy), Slope(left + 1, bottom, dx - 1, dy), Fade(dx));
        var above = float.Lerp(Slope(left, bottom + 1, dx, dy - 1), Slope(left + 1, bottom + 1, dx - 1, dy - 1), Fade(dx));
        return Math.Clamp(0.5f + float.Lerp(below, above, Fade(dy)) * 0.7071f, 0, 1);
    }

    static float Fade(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    /// <summary>The height at an offset from a grid point, along that point's pseudo-random gradient.</summary>
    static float Slope(int x, int y, float dx, float dy)
    {
        var hash = (uint)x * 0x9E3779B1 ^ (uint)y * 0x85EBCA77;
        hash = (hash ^ hash >> 15) * 0xC2B2AE3D;
        var (sin, cos) = MathF.SinCos((hash >> 24) * (MathF.Tau / 256));
        return cos * dx + sin * dy;
    }
}
