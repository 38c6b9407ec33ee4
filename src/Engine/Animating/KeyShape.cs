namespace Engine.Animating;

/// <summary>How a track goes from key to key.</summary>
public enum KeyShape
{
    Linear,
    /// <summary>Holds a value until the next key.</summary>
    Steps,
    /// <summary>By slopes: each key has three values, the slope at which the line comes in, the value, and the slope at which it goes out.</summary>
    Smooth,
}
