namespace Engine.Particles;

/// Particles that come all at once.
public sealed class ParticleBurst
{
    /// Seconds from the start, less than the duration.
    public float Time { get; set; }

    public int Count { get; set; }
}
