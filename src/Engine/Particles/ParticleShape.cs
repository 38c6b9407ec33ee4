namespace Engine.Particles;

/// Where particles come from, in their object's space, and which way they go.
public enum ParticleShape
{
    /// From a disc of the radius around the z axis, forwards and outwards by up to the angle.
    Cone,
    /// From within a ball, away from its centre.
    Ball,
    /// From within a box, forwards.
    Box,
}
