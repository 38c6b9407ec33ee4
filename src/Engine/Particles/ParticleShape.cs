namespace Engine.Particles;

/// <summary>The emitter's shape in local space. It decides the particles' start positions and directions.</summary>
public enum ParticleShape
{
    /// <summary>From a disc of the radius around the z axis, forwards and outwards by up to the angle.</summary>
    Cone,
    /// <summary>From within a ball, away from its centre.</summary>
    Ball,
    /// <summary>From within a box, forwards.</summary>
    Box,
}
