namespace Engine.Particles;

/// <summary>Where particles come from, in their object's space, and which way they go.</summary>
public enum ParticleShape
{
    /// <summary>From a disc of the radius around the z axis, forwards and outwards by up to the angle.</summary>
    Cone,
    /// <summary>From within a ball, away from its centre.</summary>
    Ball,
    /// <summary>From within a box, forwards.</summary>
    Box,
}
