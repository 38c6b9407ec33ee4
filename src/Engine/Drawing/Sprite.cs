using System.Numerics;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>A part of a texture, to be shown as a picture. Sizes are in the texture's pixels.</summary>
public sealed class Sprite : Asset
{
    public Sprite(Texture texture, Rect rect, Vector2 pivot, float pixelsPerUnit = 100, Vector4 border = default)
    {
        Texture = texture;
        Rect = rect;
        Pivot = pivot;
        PixelsPerUnit = pixelsPerUnit;
        Border = border;
        Uv = new Rect(rect.X / texture.Width, rect.Y / texture.Height, rect.Width / texture.Width, rect.Height / texture.Height);
        Size = rect.Size / pixelsPerUnit;
    }

    public Sprite(Texture texture) : this(texture, new Rect(0, 0, texture.Width, texture.Height), new Vector2(0.5f)) { }

    /// <summary>A sprite that is looked up by name in an atlas, now or when the atlas arrives. Until then it shows nothing.</summary>
    /// <param name="user">What asks for it, for messages.</param>
    internal Sprite(string name, string atlas, string? user = null) : this(Texture.Clear)
    {
        Name = name;
        AtlasTag = atlas;
        User = user;
        IsWaiting = true;
        SpriteAtlas.Supply(this);
    }

    /// <summary>Null for a sprite that has a texture of its own.</summary>
    internal string? AtlasTag { get; }

    internal string? User { get; }

    /// <summary>The atlas whose picture it shows.</summary>
    internal SpriteAtlas? Lender { get; set; }

    /// <summary>How many sprites were destroyed so far. Caches that hold no sprites compare it to learn that one may be gone.</summary>
    internal static int DestroyedCount { get; private set; }

    internal bool IsWaiting { get; private set; }

    public Texture Texture { get; private set; }

    /// <summary>The area in the texture, in pixels from its lower left corner.</summary>
    public Rect Rect { get; private set; }

    /// <summary>The point that lies on the object's position; (0, 0) is the lower left corner, (1, 1) the upper right one.</summary>
    public Vector2 Pivot { get; private set; }

    public float PixelsPerUnit { get; private set; }

    /// <summary>The widths of the edges that don't stretch: left, bottom, right, top.</summary>
    public Vector4 Border { get; private set; }

    /// <summary>The rectangle in texture coordinates.</summary>
    public Rect Uv { get; private set; }

    /// <summary>The size in world units.</summary>
    public Vector2 Size { get; private set; }

    private protected override void Release()
    {
        DestroyedCount++;
        base.Release();
    }

    /// <summary>It keeps its picture until the next atlas comes.</summary>
    internal void WaitAgain() => IsWaiting = true;

    /// <summary>Takes the picture of a sprite in the atlas; without one it shows nothing.</summary>
    internal void Show(Sprite? other, bool isWaiting)
    {
        other ??= new Sprite(Texture.Clear);
        Texture = other.Texture;
        Rect = other.Rect;
        Pivot = other.Pivot;
        PixelsPerUnit = other.PixelsPerUnit;
        Border = other.Border;
        Uv = other.Uv;
        Size = other.Size;
        IsWaiting = isWaiting;
    }
}
