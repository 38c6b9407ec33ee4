using System.Numerics;

namespace Engine.Particles;

/// <summary>A small seeded random number generator (xorshift).</summary>
struct Dice(int seed)
{
    uint _state = (uint)seed * 2654435769 | 1;

    /// <summary>A random number in the range [0, 1).</summary>
    public float Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return (_state >> 8) / (float)(1 << 24);
    }

    public float Next(MinMax range) => float.Lerp(range.Min, range.Max, Next());

    /// <summary>A random point in the cube from -1 to 1.</summary>
    public Vector3 NextInCube() => new Vector3(Next(), Next(), Next()) * 2 - Vector3.One;

    /// <summary>A random point in the unit sphere, never exactly its centre.</summary>
    public Vector3 NextInBall()
    {
        while (true)
            if (NextInCube() is var point && point.LengthSquared() is > 1e-6f and <= 1) return point;
    }
}
