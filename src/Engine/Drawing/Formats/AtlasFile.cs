using System.Numerics;
using Engine.Content;

namespace Engine.Drawing.Formats;

/// <summary>
/// An atlas as a file. It lists sprites that are assets of their own, or the parts of one page, as the packer writes it:
///
///     { "Sprites": ["ui/frame", "ui/button"] }
///     { "Page": "icons.atlas.png", "Parts": [{ "Name": "sword", "Rect": [2, 2, 64, 64] }] }
/// </summary>
sealed class AtlasFile
{
    public Sprite[] Sprites { get; set; } = [];
    public Texture? Page { get; set; }
    public Part[] Parts { get; set; } = [];

    public static SpriteAtlas Read(AssetFile file)
    {
        var told = DataFile.Read<AtlasFile>(file);
        if (Array.Exists(told.Sprites, static sprite => sprite is null)) throw new FormatException("Sprites: can't hold null");
        var parts = Array.ConvertAll(told.Parts, part =>
        {
            var page = told.Page ?? throw new FormatException("It has Parts, but no Page");
            return new Sprite(page, part.Rect, part.Pivot, part.PixelsPerUnit, part.Border) { Name = part.Name };
        });
        return new SpriteAtlas { Sprites = [.. told.Sprites, .. parts], OwnSprites = parts };
    }

    /// <summary>The names of the file's sprites, without loading them. Any thread may call.</summary>
    public static IEnumerable<string> NamesIn(AssetFile file)
    {
        using var json = DataFile.Parse(file.ReadBytes());
        string[] sprites = json.RootElement.TryGetProperty(nameof(Sprites), out var list)
            ? [.. list.EnumerateArray().Select(static path => path.ToString())]
            : [];
        string[] parts = json.RootElement.TryGetProperty(nameof(Parts), out list)
            ? [.. list.EnumerateArray().Select(static part => part.GetProperty(nameof(Part.Name)).ToString())]
            : [];
        return [.. sprites.Select(static path => path[(path.LastIndexOfAny(['/', ':']) + 1)..]), .. parts];
    }

    /// <summary>The members mean the same as those of Sprite.</summary>
    public sealed class Part
    {
        public string Name { get; set; } = "";
        public Rect Rect { get; set; }
        public Vector2 Pivot { get; set; } = new(0.5f);
        public float PixelsPerUnit { get; set; } = 100;
        public Vector4 Border { get; set; }
    }
}
