using System.Numerics;
using Engine.Drawing;
using SkiaSharp;

namespace Engine.UI.Texts;

/// <summary>Size is in sixteenths of a pixel; finer differences are invisible.</summary>
readonly record struct GlyphSetKey(FontFace Face, int Size, FontStyle Style)
{
    public const int StepsPerPixel = 16;
}

/// <summary>Rasterises and caches the glyphs of one face, size and style on first use.</summary>
sealed class GlyphSet
{
    /// <summary>Larger glyphs are rasterised at this size and scaled up.</summary>
    const float LargestSize = 256;

    /// <summary>Glyphs of this size and above are placed on whole pixels; subpixel positions wouldn't be visible.</summary>
    const float WholePixelsFrom = 40;

    /// <summary>Small glyphs are rasterised for each quarter-pixel offset.</summary>
    const int Quarters = 4;

    static SKBitmap s_desk = new();             // scratch bitmap for rasterising
    static byte[] s_turned = [];

    readonly GlyphAtlas _atlas;
    readonly FontFace _face;
    readonly SKFont _font;
    readonly Dictionary<int, GlyphPicture> _pictures = [];

    public GlyphSet(GlyphAtlas atlas, GlyphSetKey key)
    {
        _atlas = atlas;
        _face = key.Face;
        var size = (float)key.Size / GlyphSetKey.StepsPerPixel;
        Stretch = MathF.Max(1, size / LargestSize);
        Steps = size < WholePixelsFrom ? Quarters : 1;
        _font = new SKFont(key.Face.Typeface, size / Stretch)
        {
            Subpixel = true,
            Hinting = SKFontHinting.Slight,
            Embolden = (key.Style & FontStyle.Bold) != 0 && !key.Face.Typeface.IsBold,
            SkewX = (key.Style & FontStyle.Italic) != 0 && !key.Face.Typeface.IsItalic ? -0.2f : 0,
        };
    }

    public float Stretch { get; }

    /// <summary>The number of subpixel offsets for each glyph.</summary>
    public int Steps { get; }

    public void Clear() => _pictures.Clear();

    /// <summary>Step is the subpixel offset, from 0 to Steps - 1.</summary>
    public GlyphPicture Get(int glyph, int step)
    {
        var key = glyph * Quarters + step;
        if (_pictures.TryGetValue(key, out var picture)) return picture;
        picture = Draw(glyph, (float)step / Steps);
        _pictures[key] = picture;
        return picture;
    }

    GlyphPicture Draw(int number, float shift)
    {
        PlacedGlyph single = default;
        var glyphs = _face.GlyphsOf(number, ref single);
        Span<ushort> ids = stackalloc ushort[glyphs.Length];
        Span<SKRect> bounds = stackalloc SKRect[glyphs.Length];
        Span<SKPoint> points = stackalloc SKPoint[glyphs.Length];
        for (var i = 0; i < glyphs.Length; i++)
        {
            ids[i] = (ushort)glyphs[i].Glyph;
            points[i] = new SKPoint(glyphs[i].X * _font.Size + shift, -glyphs[i].Y * _font.Size);
        }
        _font.GetGlyphWidths(ids, default, bounds);
        var all = SKRect.Empty;
        for (var i = 0; i < glyphs.Length; i++)
        {
            bounds[i].Offset(points[i]);
            if (!bounds[i].IsEmpty) all = all.IsEmpty ? bounds[i] : SKRect.Union(all, bounds[i]);
        }
        if (all.IsEmpty) return default;

        int left = (int)MathF.Floor(all.Left) - 2, top = (int)MathF.Floor(all.Top) - 2;
        int width = (int)MathF.Ceiling(all.Right) + 2 - left, height = (int)MathF.Ceiling(all.Bottom) + 2 - top;
        var desk = Desk(width, height);
        using (var canvas = new SKCanvas(desk))
        using (var builder = new SKTextBlobBuilder())
        using (var paint = new SKPaint { Color = SKColors.White, IsAntialias = true })
        {
            canvas.ClipRect(SKRect.Create(width, height));
            canvas.Clear();
            builder.AddPositionedRun(ids, _font, points);
            using var blob = builder.Build();
            canvas.DrawText(blob, -left, -top, paint);
        }
        return Store(desk, width, height, left, top);
    }

    static SKBitmap Desk(int width, int height)
    {
        if (s_desk.Width >= width && s_desk.Height >= height) return s_desk;
        width = Math.Max(width, s_desk.Width);
        height = Math.Max(height, s_desk.Height);
        var larger = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
        s_desk.Dispose();
        s_desk = larger;
        return larger;
    }

    /// <summary>Trims the empty margins and copies the rest into the atlas.</summary>
    GlyphPicture Store(SKBitmap desk, int deskWidth, int deskHeight, int left, int top)
    {
        var pixels = desk.GetPixelSpan();
        var stride = desk.RowBytes;
        int x0 = deskWidth, x1 = 0, y0 = deskHeight, y1 = 0;
        for (var row = 0; row < deskHeight; row++)
        {
            var line = pixels.Slice(row * stride, deskWidth);
            var first = line.IndexOfAnyExcept((byte)0);
            if (first < 0) continue;
            x0 = Math.Min(x0, first);
            x1 = Math.Max(x1, line.LastIndexOfAnyExcept((byte)0) + 1);
            y0 = Math.Min(y0, row);
            y1 = row + 1;
        }
        if (x1 <= x0) return default;
        int width = x1 - x0, height = y1 - y0;
        var inked = pixels[(y0 * stride + x0)..];
        // Wide, flat glyphs are stored rotated, with their left end at the higher v, so that they share shelves with letters.
        var turned = width > 2 * height;
        int x, y;
        bool added;
        if (turned)
        {
            if (s_turned.Length < width * height) s_turned = new byte[width * height];
            for (var i = 0; i < width; i++)
                for (var j = 0; j < height; j++) s_turned[i * height + j] = inked[j * stride + width - 1 - i];
            added = _atlas.TryAdd(s_turned, height, height, width, out x, out y);
        }
        else added = _atlas.TryAdd(inked, stride, width, height, out x, out y);
        if (!added) return default;
        return new GlyphPicture((short)x, (short)y, (short)width, (short)height, (short)(left + x0), (short)-(top + y0), turned);
    }
}

/// <summary>A glyph in the atlas: its position there, its unrotated size, and its upper left corner relative to the pen, y up.</summary>
readonly record struct GlyphPicture(short X, short Y, short Width, short Height, short Left, short Top, bool IsTurned)
{
    /// <summary>The texture coordinates of the glyph's corners, as it is shown.</summary>
    public (Vector2 TopLeft, Vector2 TopRight, Vector2 BottomRight, Vector2 BottomLeft) Corners(Texture atlas)
    {
        var pixel = new Vector2(1f / atlas.Width, 1f / atlas.Height);
        var from = new Vector2(X, Y) * pixel;
        var to = from + (IsTurned ? new Vector2(Height, Width) : new Vector2(Width, Height)) * pixel;
        var topRight = new Vector2(to.X, from.Y);
        var bottomLeft = new Vector2(from.X, to.Y);
        return IsTurned ? (bottomLeft, from, topRight, to) : (from, topRight, to, bottomLeft);
    }
}
