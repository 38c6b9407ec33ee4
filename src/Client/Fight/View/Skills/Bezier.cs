using System.Numerics;
using Engine;

namespace ZorvGame;

/// <summary>A cubic Bezier curve from p0 to p3. The handle p1 is relative to the start, and p2 to the end.</summary>
readonly record struct Bezier(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3)
{
    public Vector3 GetPointAtTime(float t) => Maths.Bezier([p0, p0 + p1, p3 + p2, p3], t);
}
