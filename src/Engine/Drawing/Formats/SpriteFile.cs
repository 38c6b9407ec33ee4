using System.Numerics;
using Engine.Content;

namespace Engine.Drawing.Formats;

/// <summary>A sprite's optional file, for settings that a bare picture lacks: { "Border": [12, 12, 12, 12] }.</summary>
sealed class SpriteFile
{
    /// <summary>The tag of an atlas that has the sprite under this file's name; nothing else is needed then.</summary>
    public string? Atlas { get; set; }

    /// <summary>The default is the picture at the same path.</summary>
    public Texture? Texture { get; set; }

    /// <summary>A size of 0 means the whole texture.</summary>
    public Rect Rect { get; set; }

    public Vector2 Pivot { get; set; } = new(0.5f);
    public float PixelsPerUnit { get; set; } = 100;

    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 Border { get; set; }

    public static Sprite Read(AssetFile file)
    {
        var told = DataFile.Read<SpriteFile>(file);
        if (told.Atlas != null) return new Sprite(file.ShortName, told.Atlas);
        var texture = told.Texture ?? file.As<Texture>();
        var rect = told.Rect.Size == Vector2.Zero ? new Rect(0, 0, texture.Width, texture.Height) : told.Rect;
        return new Sprite(texture, rect, told.Pivot, told.PixelsPerUnit, told.Border);
    }
}
