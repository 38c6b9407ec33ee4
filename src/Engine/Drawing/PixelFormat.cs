namespace Engine.Drawing;

public enum PixelFormat : byte
{
    Rgba8,
    /// <summary>One byte; shaders read white with this alpha.</summary>
    Alpha8,
    /// <summary>Four 32-bit floats.</summary>
    RgbaFloat,
}

public static class PixelFormats
{
    public static int Size(this PixelFormat format) => format switch { PixelFormat.Rgba8 => 4, PixelFormat.Alpha8 => 1, _ => 16 };
}
