using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Engine.UI.Texts;

/// <summary>One font file. All measures are fractions of the font size.</summary>
sealed class FontFace
{
    /// <summary>Glyph numbers from here on stand for clusters: glyphs that are drawn as one, such as a letter and its marks.</summary>
    const int FirstCluster = 1 << 16;

    /// <summary>Limits the glyphs in a cluster, because untrusted text can stack any number of marks on a letter.</summary>
    const int MostInCluster = 32;

    static readonly Buffer s_buffer = new();

    readonly float _unitsPerEm;
    // Sized to the font's own units, so that measures are whole numbers.
    readonly SKFont _ruler;
    readonly byte[] _file;                                                  // pinned, because Skia and HarfBuzz read it in place
    readonly Dictionary<string, int> _clusterNumbers = [];
    readonly List<PlacedGlyph[]> _clusters = [];
    readonly List<PlacedGlyph> _building = [];
    HarfBuzzSharp.Font? _shaper;

    public FontFace(ReadOnlySpan<byte> file)
    {
        _file = GC.AllocateUninitializedArray<byte>(file.Length, pinned: true);
        file.CopyTo(_file);
        using var data = SKData.Create(Marshal.UnsafeAddrOfPinnedArrayElement(_file, 0), _file.Length);
        Typeface = SKTypeface.FromData(data) ?? throw new InvalidDataException("This isn't a font that can be read");
        _unitsPerEm = Typeface.UnitsPerEm;
        _ruler = new SKFont(Typeface, _unitsPerEm) { Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true };
        Ascent = -_ruler.Metrics.Ascent / _unitsPerEm;
        Descent = _ruler.Metrics.Descent / _unitsPerEm;
    }

    public SKTypeface Typeface { get; }

    /// <summary>Ascent and Descent are both positive.</summary>
    public float Ascent { get; }
    public float Descent { get; }

    /// <summary>Looks up the glyphs, advances and bounds of code points. Missing characters get glyph 0.</summary>
    public void Find(ReadOnlySpan<int> codepoints, Span<ushort> glyphs, Span<float> widths, Span<SKRect> bounds)
    {
        _ruler.GetGlyphs(codepoints, glyphs);
        _ruler.GetGlyphWidths(glyphs, widths, bounds);
        foreach (ref var width in widths) width = MathF.Round(width) / _unitsPerEm;
    }

    /// <summary>The glyphs behind a glyph or cluster number.</summary>
    public ReadOnlySpan<PlacedGlyph> GlyphsOf(int number, ref PlacedGlyph single)
    {
        if (number >= FirstCluster) return _clusters[number - FirstCluster];
        single = new PlacedGlyph((ushort)number, 0, 0);
        return new ReadOnlySpan<PlacedGlyph>(in single);
    }

    /// <summary>
    /// Shapes a run with HarfBuzz and lists each cluster with its first unit (counted from start), number and width. Returns whether
    /// the run is right-to-left.
    /// </summary>
    public bool Shape(string text, int start, int length, List<(int Unit, int Number, float Width)> clusters)
    {
        s_buffer.ClearContents();
        s_buffer.AddUtf16(text.AsSpan(start, length));
        s_buffer.GuessSegmentProperties();
        (_shaper ??= MakeShaper()).Shape(s_buffer);
        var infos = s_buffer.GetGlyphInfoSpan();
        var places = s_buffer.GetGlyphPositionSpan();
        for (var i = 0; i < infos.Length;)
        {
            var unit = infos[i].Cluster;
            float pen = 0;
            _building.Clear();
            for (; i < infos.Length && infos[i].Cluster == unit; i++)
            {
                if (_building.Count < MostInCluster)
                    _building.Add(new PlacedGlyph((ushort)infos[i].Codepoint, pen + places[i].XOffset / _unitsPerEm,
                        places[i].YOffset / _unitsPerEm));
                pen += places[i].XAdvance / _unitsPerEm;
            }
            clusters.Add(((int)unit, NumberOf(CollectionsMarshal.AsSpan(_building)), pen));
        }
        return s_buffer.Direction == Direction.RightToLeft;
    }

    int NumberOf(ReadOnlySpan<PlacedGlyph> glyphs)
    {
        if (glyphs is [{ X: 0, Y: 0 } only]) return only.Glyph;
        var key = MemoryMarshal.Cast<PlacedGlyph, char>(glyphs);
        var numbers = _clusterNumbers.GetAlternateLookup<ReadOnlySpan<char>>();
        if (numbers.TryGetValue(key, out var number)) return number;
        _clusters.Add(glyphs.ToArray());
        number = FirstCluster + _clusters.Count - 1;
        numbers[key] = number;
        return number;
    }

    HarfBuzzSharp.Font MakeShaper()
    {
        using var blob = new Blob(Marshal.UnsafeAddrOfPinnedArrayElement(_file, 0), _file.Length, MemoryMode.ReadOnly);
        using var face = new Face(blob, 0);
        var shaper = new HarfBuzzSharp.Font(face);
        shaper.SetScale((int)_unitsPerEm, (int)_unitsPerEm);
        shaper.SetFunctionsOpenType();
        return shaper;
    }
}

/// <summary>A glyph with its offset from the pen, in fractions of the font size, y up.</summary>
readonly record struct PlacedGlyph(int Glyph, float X, float Y);
