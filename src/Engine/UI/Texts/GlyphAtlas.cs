namespace Engine.UI.Texts;

/// One picture with the glyphs of all texts, each at the size at which it is shown. It grows when it is full, and at its
/// greatest size starts anew. Whoever draws uploads what changed. Main thread only.
public sealed class GlyphAtlas
{
    const int FirstSize = 512;
    const int Gap = 1;                          // filtering mustn't reach a neighbour

    readonly int _greatestSize;
    readonly Dictionary<GlyphSetKey, GlyphSet> _sets = [];
    readonly List<Shelf> _shelves = [];
    int _shelvesTop = Gap;                      // the corner at 0, 0 stays empty, for quads that draw nothing
    int _changedFrom, _changedTo = FirstSize;

    public GlyphAtlas(int greatestSize = 4096)
    {
        _greatestSize = greatestSize;
        Pixels = new byte[FirstSize * FirstSize];
        Width = Height = FirstSize;
    }

    /// That of all texts.
    public static GlyphAtlas Shared { get; } = new();

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// How much of each pixel is covered, row by row.
    public byte[] Pixels { get; private set; }

    /// Another number whenever texture coordinates that were given before have become wrong.
    public int Version { get; private set; }

    /// The rows that changed since the last call. After a new Version, all of them.
    public Range TakeChanges()
    {
        var changes = _changedFrom..Math.Max(_changedFrom, _changedTo);
        (_changedFrom, _changedTo) = (Height, 0);
        return changes;
    }

    /// The glyphs of one face at one size and in one style.
    internal GlyphSet Set(FontFace face, float pixels, FontStyle style)
    {
        var key = new GlyphSetKey(face, (int)MathF.Round(pixels * GlyphSetKey.StepsPerPixel), style);
        return _sets.TryGetValue(key, out var set) ? set : _sets[key] = new GlyphSet(this, key);
    }

    /// Copies a picture in and tells where it lies; fails if it is too large for any atlas.
    internal bool TryAdd(ReadOnlySpan<byte> picture, int stride, int width, int height, out int x, out int y)
    {
        (x, y) = (0, 0);
        if (width + Gap > _greatestSize || height + Gap > _greatestSize) return false;
        while (!TryPlace(width + Gap, height + Gap, out x, out y))
            if (!Grow()) Clear();
        for (var row = 0; row < height; row++) picture.Slice(row * stride, width).CopyTo(Pixels.AsSpan((y + row) * Width + x));
        (_changedFrom, _changedTo) = (Math.Min(_changedFrom, y), Math.Max(_changedTo, y + height));
        return true;
    }

    /// On the lowest shelf that fits without wasting a third of its height, else on a new one.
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
            (x, y) = (0, 0);
            if (width > Width || _shelvesTop + height > Height) return false;
            best = _shelves.Count;
            _shelves.Add(new Shelf(_shelvesTop, height, 0));
            _shelvesTop += height;
        }
        var (top, tall, used) = _shelves[best];
        _shelves[best] = new Shelf(top, tall, used + width);
        (x, y) = (used, top);
        return true;
    }

    bool Grow()
    {
        if (Width >= _greatestSize && Height >= _greatestSize) return false;
        var (width, height) = Width <= Height ? (Width * 2, Height) : (Width, Height * 2);
        var pixels = new byte[width * height];
        for (var row = 0; row < Height; row++) Pixels.AsSpan(row * Width, Width).CopyTo(pixels.AsSpan(row * width));
        (Pixels, Width, Height) = (pixels, width, height);
        ChangeAll();
        return true;
    }

    void Clear()
    {
        Array.Clear(Pixels);
        _shelves.Clear();
        _shelvesTop = Gap;
        foreach (var set in _sets.Values) set.Clear();
        _sets.Clear();
        ChangeAll();
    }

    void ChangeAll()
    {
        (_changedFrom, _changedTo) = (0, Height);
        Version++;
    }

    readonly record struct Shelf(int Top, int Height, int Used);
}
