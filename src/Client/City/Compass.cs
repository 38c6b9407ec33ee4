using Engine;

namespace Client.City;

/// <summary>The eight directions in which flat figures can face.</summary>
static class Compass
{
    /// <summary>The direction that is nearest to a movement: 1 is up, and 2 to 8 follow clockwise.</summary>
    public static int DirectionOf(float right, float up) => (MathF.Atan2(up, right) * Maths.RadiansToDegrees) switch
    {
        >= 157.5f or < -157.5f => 7,
        > 112.5f => 8,
        >= 67.5f => 1,
        >= 22.5f => 2,
        >= -22.5f => 3,
        >= -67.5f => 4,
        >= -112.5f => 5,
        _ => 6,
    };
}
