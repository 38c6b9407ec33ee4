using System.Numerics;
using Engine.Objects;
using Engine.Scenes;
using SkiaSharp;

namespace Engine.UI.Texts;

/// <summary>A named font. Characters that it lacks come from the built-in font.</summary>
public sealed class Font : Asset
{
    /// <summary>The glyph number of characters that draw nothing, such as spaces and control characters.</summary>
    internal const int NoGlyph = -1;

    const int PageSize = 256;

    /// <summary>The built-in font's main face, then its fallbacks in order.</summary>
    static readonly string[] s_builtInFiles =
        ["NotoSans-Regular.ttf", "NotoSansThai-Regular.ttf", "NotoSansArabic-Regular.ttf", "NotoSansCJK-Regular.otf"];

    static Font? s_builtIn;

    readonly Dictionary<int, FontGlyph[]> _pages = [];
    readonly FontGlyph[]?[] _firstPages = new FontGlyph[]?[0x10000 / PageSize];
    FontFace[] _faces;

    /// <summary>The bytes are those of a TrueType or OpenType file.</summary>
    public Font(string name, ReadOnlySpan<byte> file) : this(name, new FontFace(file)) { }

    /// <summary>A font that looks like the built-in one until it takes the face of another.</summary>
    public Font() : this(BuiltIn.Name, BuiltIn._faces) { }

    internal Font(string name, FontFace face) : this(name, [face, .. BuiltIn._faces]) { }

    Font(string name, FontFace[] faces)
    {
        Name = name;
        _faces = faces;
    }

    /// <summary>The font that is used when none is set or found.</summary>
    public static Font BuiltIn => s_builtIn ??= new Font("LegacyRuntime.ttf", Array.ConvertAll(s_builtInFiles, ReadBuiltIn));

    /// <summary>Ascent and Descent are positive fractions of the font size. Their sum is the line height.</summary>
    public float Ascent => _faces[0].Ascent;
    public float Descent => _faces[0].Descent;

    /// <summary>Grows whenever the font takes another face.</summary>
    internal int Version { get; private set; }

    /// <summary>
    /// Takes the name and the glyphs of another font, which may be destroyed afterwards. Texts that use this one are rebuilt.
    /// </summary>
    public void TakeFace(Font other)
    {
        Name = other.Name;
        if (_faces == other._faces) return;
        _faces = other._faces;
        _pages.Clear();
        Array.Clear(_firstPages);
        Version++;
        GlyphAtlas.Shared.Clear();          // drops the old face's glyphs, and makes every layout stale
        using var texts = PooledList<Text>.Rent();
        Scene.GetAll(texts.Items);
        foreach (var text in texts.Items)
            if (ReferenceEquals(text.Font, this)) text.SetAllDirty();
    }

    /// <summary>Puts the character into the shared atlas if it isn't there yet. The size is in canvas units.</summary>
    public Glyph GetGlyph(char character, float size, FontStyle style, float pixelsPerUnit)
    {
        var found = Find(character);
        if (found.Glyph == NoGlyph) return new Glyph { Advance = found.Width * size };
        var glyphs = GlyphAtlas.Shared.Set(_faces[found.Face], size * pixelsPerUnit, style);
        var picture = glyphs.Get(found.Glyph, 0);
        var unit = glyphs.Stretch / pixelsPerUnit;
        var min = new Vector2(picture.Left, picture.Top - picture.Height);
        var max = new Vector2(picture.Left + picture.Width, picture.Top);
        var (topLeft, topRight, bottomRight, bottomLeft) = picture.Corners(GlyphAtlas.Shared.Texture);
        return new Glyph(found.Width * size, min * unit, max * unit, topLeft, topRight, bottomRight, bottomLeft);
    }

    internal FontFace Face(int index) => _faces[index];

    internal FontGlyph Find(int codepoint)
    {
        var number = codepoint / PageSize;
        var page = number < _firstPages.Length ? _firstPages[number] ??= MakePage(number) : FurtherPage(number);
        return page[codepoint % PageSize];
    }

    /// <summary>A page of the rarer characters, which lie beyond the first 65536.</summary>
    FontGlyph[] FurtherPage(int number)
    {
        if (_pages.TryGetValue(number, out var page)) return page;
        page = MakePage(number);
        _pages[number] = page;
        return page;
    }

    FontGlyph[] MakePage(int number)
    {
        var page = new FontGlyph[PageSize];
        var codepoints = new int[PageSize];
        var glyphs = new ushort[PageSize];
        var widths = new float[PageSize];
        var bounds = new SKRect[PageSize];
        for (var i = 0; i < PageSize; i++) codepoints[i] = number * PageSize + i;
        for (var face = _faces.Length - 1; face >= 0; face--)           // backwards, so that the first face with the character wins
        {
            _faces[face].Find(codepoints, glyphs, widths, bounds);
            for (var i = 0; i < PageSize; i++)
                if (glyphs[i] != 0 || face == 0 && page[i].Glyph == 0)
                    page[i] = new FontGlyph(bounds[i].IsEmpty ? NoGlyph : glyphs[i], widths[i], (byte)face);
        }
        for (var i = 0; i < PageSize; i++)
            if (Characters.IsInvisible(codepoints[i])) page[i] = new FontGlyph(NoGlyph, 0, 0);
        if (number == 0) page['\t'] = page[' '] with { Width = page[' '].Width * 4 };
        return page;
    }

    static FontFace ReadBuiltIn(string file)
    {
        using var stream = typeof(Font).Assembly.GetManifestResourceStream(file)!;
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return new FontFace(bytes);
    }
}

/// <summary>A character in a font: its glyph number, its advance as a fraction of the font size, and the face that has it.</summary>
readonly record struct FontGlyph(int Glyph, float Width, byte Face);
