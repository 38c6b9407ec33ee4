namespace Engine.Animating;

/// <summary>How a track interpolates between keys.</summary>
public enum KeyShape
{
    Linear,
    /// <summary>Holds a value until the next key.</summary>
    Steps,
    /// <summary>Cubic Hermite interpolation. Each key has three values: the incoming tangent, the value and the outgoing tangent.</summary>
    Smooth,
}
