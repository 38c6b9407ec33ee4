namespace Engine;

/// <summary>A colour with one byte for each channel, in RGBA memory order, as vertices and pixels store it.</summary>
public record struct Color32(byte R, byte G, byte B, byte A = 255)
{
    public static implicit operator Color32(Color c) => new(ToByte(c.R), ToByte(c.G), ToByte(c.B), ToByte(c.A));

    public static implicit operator Color(Color32 c) => new(c.R / 255f, c.G / 255f, c.B / 255f, c.A / 255f);

    /// <summary>MathF.Round rounds midpoints to even, which is intended here.</summary>
    static byte ToByte(float value) => (byte)MathF.Round(float.Clamp(value, 0, 1) * 255);
}
