/*
 * Keeps one particle's state, in the emitter's space unless InWorld is set.
 */
using System.Numerics;

namespace Engine.Particles;

struct Particle
{
    public Vector3 Position, Velocity;
    public float Age, Lifetime, Size;
    public Color Color;
}
