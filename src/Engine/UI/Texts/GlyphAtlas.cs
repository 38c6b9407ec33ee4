using System.Numerics;
using Engine.Drawing;

namespace Engine.UI.Texts;

/// <summary>
/// One texture with the glyphs of all texts, each rasterised at its displayed size. It grows when it is full, and is cleared when it
/// can't grow any more. Main thread only.
/// </summary>
public sealed class GlyphAtlas
{
    const int FirstSize = 512;
    const int Gap = 1;                          // keeps filtering from bleeding into a neighbour

    readonly int _greatestSize;
    readonly Dictionary<GlyphSetKey, GlyphSet> _sets = [];
    readonly List<Shelf> _shelves = [];
    int _shelvesTop = Gap;                      // the corner at 0, 0 stays empty, for quads that draw nothing
    int _changedFrom = FirstSize, _changedTo;   // the rows that need uploading
    Vector2? _solid;                            // in pixels; null until it is first needed

    public GlyphAtlas(int greatestSize = 4096)
    {
        _greatestSize = greatestSize;
        Texture = Make(FirstSize, FirstSize);
    }

    /// <summary>The atlas that all texts use.</summary>
    public static GlyphAtlas Shared { get; } = new();

    /// <summary>An alpha texture of glyph coverage. It is replaced when the atlas grows.</summary>
    public Texture Texture { get; private set; }

    int Width => Texture.Width;
    int Height => Texture.Height;

    /// <summary>Increases whenever earlier texture coordinates become invalid.</summary>
    public int Version { get; private set; }

    /// <summary>The texture coordinates of a fully covered spot, for lines in a text's mesh. They hold until Version changes.</summary>
    public Vector2 SolidUv
    {
        get
        {
            if (_solid is null && TryAdd([255, 255, 255], stride: 0, 3, 3, out var x, out var y)) _solid = new Vector2(x + 1.5f, y + 1.5f);
            return _solid.GetValueOrDefault() / new Vector2(Width, Height);
        }
    }

    /// <summary>Sends new glyphs to the GPU.</summary>
    internal void Upload()
    {
        if (_changedFrom >= _changedTo) return;
        Texture.Upload(new PixelArea(0, _changedFrom, Width, _changedTo - _changedFrom));
        _changedFrom = Height;
        _changedTo = 0;
    }

    /// <summary>The glyphs of one face at one size and in one style.</summary>
    internal GlyphSet Set(FontFace face, float pixels, FontStyle style)
    {
        var key = new GlyphSetKey(face, (int)MathF.Round(pixels * GlyphSetKey.StepsPerPixel), style);
        if (_sets.TryGetValue(key, out var set)) return set;
        set = new GlyphSet(this, key);
        _sets[key] = set;
        return set;
    }

    /// <summary>Copies a glyph bitmap into the atlas and returns its position. False if it exceeds the greatest atlas size.</summary>
    internal bool TryAdd(ReadOnlySpan<byte> picture, int stride, int width, int height, out int x, out int y)
    {
        x = 0;
        y = 0;
        if (width + Gap > _greatestSize || height + 2 * Gap > _greatestSize) return false;
        while (!TryPlace(width + Gap, height + Gap, out x, out y))
            if (!Grow()) Clear();
        for (var row = 0; row < height; row++) picture.Slice(row * stride, width).CopyTo(Texture.Data.AsSpan((y + row) * Width + x));
        _changedFrom = Math.Min(_changedFrom, y);
        _changedTo = Math.Max(_changedTo, y + height);
        return true;
    }

    /// <summary>Uses the shortest shelf that fits without wasting a third of its height, or else starts a new shelf.</summary>
    bool TryPlace(int width, int height, out int x, out int y)
    {
        var best = -1;
        for (var i = 0; i < _shelves.Count; i++)
        {
            var shelf = _shelves[i];
            if (shelf.Height < height || shelf.Height * 2 > height * 3 || shelf.Used + width > Width) continue;
            if (best < 0 || shelf.Height < _shelves[best].Height) best = i;
        }
        if (best < 0)
        {
            x = 0;
            y = 0;
            if (width > Width || _shelvesTop + height > Height) return false;
            best = _shelves.Count;
            _shelves.Add(new Shelf(_shelvesTop, height, 0));
            _shelvesTop += height;
        }
        var (top, tall, used) = _shelves[best];
        _shelves[best] = new Shelf(top, tall, used + width);
        x = used;
        y = top;
        return true;
    }

    bool Grow()
    {
        if (Width >= _greatestSize && Height >= _greatestSize) return false;
        var (width, height) = Width <= Height ? (Width * 2, Height) : (Width, Height * 2);
        var larger = Make(width, height);
        for (var row = 0; row < Height; row++) Texture.Data.AsSpan(row * Width, Width).CopyTo(larger.Data.AsSpan(row * width));
        Texture.Destroy();                  // deferred to the frame's end, because earlier draws may still use it
        Texture = larger;
        Version++;
        return true;
    }

    internal void Clear()
    {
        Array.Clear(Texture.Data);
        _shelves.Clear();
        _solid = null;
        _shelvesTop = Gap;
        foreach (var set in _sets.Values) set.Clear();
        _sets.Clear();
        _changedFrom = 0;
        _changedTo = Height;
        Version++;
    }

    static Texture Make(int width, int height) => new(width, height, PixelFormat.Alpha8) { Name = "glyphs" };

    readonly record struct Shelf(int Top, int Height, int Used);
}
