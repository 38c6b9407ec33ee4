namespace Engine.Drawing;

public enum PixelFormat : byte
{
    Rgba8,
    /// <summary>One byte; shaders read white with this alpha.</summary>
    Alpha8,
    /// <summary>Four 32-bit floats.</summary>
    RgbaFloat,
    /// <summary>A depth buffer that shaders read in the red channel. Only for render textures.</summary>
    Depth,
}

public static class PixelFormats
{
    public static int Size(this PixelFormat format) =>
        format switch { PixelFormat.Rgba8 or PixelFormat.Depth => 4, PixelFormat.Alpha8 => 1, _ => 16 };
}
