namespace Engine.Particles;

/// <summary>Particles that come all at once.</summary>
public sealed class ParticleBurst
{
    /// <summary>Seconds from the start, less than the duration.</summary>
    public float Time { get; set; }

    public int Count { get; set; }
}
