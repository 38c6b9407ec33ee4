using System.Numerics;
using Engine.Objects;

namespace Engine.Drawing;

/// A part of a texture, to be shown as a picture. Sizes are in the texture's pixels.
public sealed class Sprite : Asset
{
    public Sprite(Texture texture, Rect rect, Vector2 pivot, float pixelsPerUnit = 100, Vector4 border = default)
    {
        (Texture, Rect, Pivot, PixelsPerUnit, Border) = (texture, rect, pivot, pixelsPerUnit, border);
        Uv = new Rect(rect.X / texture.Width, rect.Y / texture.Height, rect.Width / texture.Width, rect.Height / texture.Height);
    }

    public Sprite(Texture texture) : this(texture, new Rect(0, 0, texture.Width, texture.Height), new Vector2(0.5f)) { }

    public Texture Texture { get; }

    /// From the texture's lower left corner.
    public Rect Rect { get; }

    /// The point that lies on the object's position; (0, 0) is the lower left corner, (1, 1) the upper right one.
    public Vector2 Pivot { get; }

    public float PixelsPerUnit { get; }

    /// Left, bottom, right and top part that doesn't stretch.
    public Vector4 Border { get; }

    /// The rectangle in texture coordinates.
    public Rect Uv { get; }

    /// In units of the world.
    public Vector2 Size => Rect.Size / PixelsPerUnit;
}
