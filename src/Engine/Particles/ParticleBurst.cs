namespace Engine.Particles;

/// <summary>A group of particles emitted at one moment.</summary>
public sealed class ParticleBurst
{
    /// <summary>Seconds from the start of the cycle. It must be less than the emitter's Duration.</summary>
    public float Time { get; set; }

    public int Count { get; set; }
}
