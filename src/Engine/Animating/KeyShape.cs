namespace Engine.Animating;

/// How a track goes from key to key.
public enum KeyShape
{
    Linear,
    /// Holds a value until the next key.
    Steps,
    /// By slopes: each key has three values, the slope at which the line comes in, the value, and the slope at which it goes out.
    Smooth,
}
