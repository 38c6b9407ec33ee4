using System.Numerics;

namespace Engine.Particles;

/// <summary>Random numbers that the same seed repeats (xorshift).</summary>
struct Dice(int seed)
{
    uint _state = (uint)seed * 2654435769 | 1;

    /// <summary>From 0 to below 1.</summary>
    public float Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return (_state >> 8) / (float)(1 << 24);
    }

    public float Next(MinMax range) => float.Lerp(range.Min, range.Max, Next());

    /// <summary>Within the cube around the centre whose edges have length 2.</summary>
    public Vector3 NextInCube() => new Vector3(Next(), Next(), Next()) * 2 - Vector3.One;

    /// <summary>Within the ball of radius 1, but not right in its centre.</summary>
    public Vector3 NextInBall()
    {
        while (true)
            if (NextInCube() is var point && point.LengthSquared() is > 1e-6f and <= 1) return point;
    }
}
