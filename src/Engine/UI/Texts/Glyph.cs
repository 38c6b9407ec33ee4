using System.Numerics;

namespace Engine.UI.Texts;

/// <summary>
/// A character for graphics that build their own mesh. Lengths are in canvas units from the pen on the baseline, y up. The texture
/// coordinates lead into the shared GlyphAtlas, and hold until its Version changes.
/// </summary>
public readonly record struct Glyph(float Advance, Vector2 Min, Vector2 Max, Vector2 UvTopLeft, Vector2 UvTopRight, Vector2 UvBottomRight,
    Vector2 UvBottomLeft)
{
    /// <summary>True for characters that draw nothing, such as spaces.</summary>
    public bool IsBlank => Min == Max;

    /// <summary>A filled rectangle that starts at the pen, for lines in a text.</summary>
    public static Glyph Solid(Vector2 size)
    {
        var uv = GlyphAtlas.Shared.SolidUv;
        return new Glyph(size.X, Vector2.Zero, size, uv, uv, uv, uv);
    }
}
