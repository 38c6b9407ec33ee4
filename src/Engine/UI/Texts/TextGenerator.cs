using System.Numerics;

namespace Engine.UI.Texts;

/// <summary>
/// Lays out a text, and caches the result until text or settings change. Results are in pixels from the rectangle's pivot, y up. Main
/// thread only.
/// </summary>
public sealed class TextGenerator
{
    /// <summary>Best fit tries each size, so it starts no higher than this.</summary>
    const int LargestBestFit = 500;

    // Scratch data shared by all generators; an instance keeps only its results.
    static readonly MeasuredText s_measured = new();
    static readonly List<BrokenLine> s_broken = [];
    static readonly GlyphAtlas s_atlas = GlyphAtlas.Shared;
    static (GlyphSet? Glyphs, ushort Style, byte Face) s_last;          // consecutive characters mostly use the same set

    TextVertex[] _vertices = [];
    TextUnit[] _units = [];
    TextLine[] _lines = [];
    int _vertexCount, _lineCount;
    string? _text;
    TextSettings _settings;
    int _atlasVersion;
    Measurement _preferredWidth, _preferredHeight;

    /// <summary>
    /// Four vertices for each UTF-16 unit: upper left, upper right, lower right, lower left. For spaces, line feeds and tags all four
    /// lie at the pen. A truncated text has one more such empty quad after its last visible unit.
    /// </summary>
    public ReadOnlySpan<TextVertex> Vertices => _vertices.AsSpan(0, _vertexCount);

    /// <summary>One for each visible UTF-16 unit, and one for the pen at the end.</summary>
    public ReadOnlySpan<TextUnit> Units => _text is null ? default : _units.AsSpan(0, VisibleCount + 1);

    /// <summary>The lines that fit into the rectangle.</summary>
    public ReadOnlySpan<TextLine> Lines => _lines.AsSpan(0, _lineCount);

    /// <summary>
    /// The number of units before the truncation, including those that draw nothing. It equals the text's length if nothing is cut off.
    /// </summary>
    public int VisibleCount { get; private set; }

    /// <summary>The line that a unit is in, or the last one; -1 if there is none.</summary>
    public int LineOf(int unit)
    {
        var line = _lineCount - 1;
        while (line > 0 && _lines[line].First > unit) line--;
        return line;
    }

    /// <summary>The last caret position in a line: before its final character, or at the end of the text.</summary>
    public int EndOf(int line) => line + 1 < _lineCount ? _lines[line + 1].First - 1 : VisibleCount;

    /// <summary>The caret position in a line that is nearest to x. It never lies inside a surrogate pair.</summary>
    public int NearestIn(int line, float x)
    {
        var end = EndOf(line);
        for (var i = _lines[line].First; i < end; i++)
            if (x < _units[i].X + _units[i].Width / 2 && !IsInsidePair(i)) return i;
        return IsInsidePair(end) ? end - 1 : end;
    }

    /// <summary>Whether a position lies between the two units of a surrogate pair.</summary>
    internal bool IsInsidePair(int position) => position > 0 && char.IsSurrogatePair(_text!, position - 1);

    /// <summary>The caret position that is nearest to a point.</summary>
    public int NearestTo(Vector2 point)
    {
        if (_lineCount == 0) return 0;
        var line = 0;
        while (line + 1 < _lineCount && point.Y < _lines[line + 1].Top) line++;
        return NearestIn(line, point.X);
    }

    /// <summary>The visible unit that covers a point, or -1 if none does: beside a line, and above and below the text.</summary>
    public int At(Vector2 point)
    {
        for (var line = 0; line < _lineCount; line++)
        {
            if (point.Y > _lines[line].Top || point.Y <= _lines[line].Top - _lines[line].Height) continue;
            var end = line + 1 < _lineCount ? _lines[line + 1].First : VisibleCount;
            for (var i = _lines[line].First; i < end; i++)
                if (point.X >= _units[i].X && point.X < _units[i].X + _units[i].Width) return i;
        }
        return -1;
    }

    /// <summary>Whether the glyph atlas has changed since Generate, which makes the texture coordinates invalid.</summary>
    public bool IsStale => _atlasVersion != s_atlas.Version;

    /// <summary>Returns false if the cached layout was still valid.</summary>
    public bool Generate(string text, in TextSettings settings)
    {
        if (_text == text && _settings == settings && !IsStale) return false;
        _text = text;
        _settings = settings;
        var size = Break(text, settings);
        PlaceLines(size);
        // Adding glyphs may grow or clear the atlas; the whole text is then placed again.
        for (var tries = 0; tries < 3; tries++)
        {
            _atlasVersion = s_atlas.Version;
            PlaceUnits(size);
            if (_atlasVersion == s_atlas.Version) break;
        }
        return true;
    }

    /// <summary>The text's width without wrapping, at its greatest size. Doesn't change the generated layout.</summary>
    public float PreferredWidth(string text, in TextSettings settings)
    {
        if (_preferredWidth.Is(text, settings)) return _preferredWidth.Value;
        var free = settings with { HorizontalOverflow = true, VerticalOverflow = true };
        var size = Break(text, free);
        float width = 0;
        foreach (var line in s_broken) width = MathF.Max(width, line.Width);
        _preferredWidth = new Measurement(text, settings, width * size);
        return _preferredWidth.Value;
    }

    /// <summary>
    /// The text's height at the width of the extents. With best fit, their height picks the font size, and 0 picks the smallest.
    /// Doesn't change the generated layout.
    /// </summary>
    public float PreferredHeight(string text, in TextSettings settings)
    {
        if (_preferredHeight.Is(text, settings)) return _preferredHeight.Value;
        var size = Break(text, settings);
        _preferredHeight = new Measurement(text, settings, Height(settings) * size);
        return _preferredHeight.Value;
    }

    /// <summary>Measures the text and breaks it into lines. Returns the factor from measured sizes to pixels.</summary>
    static float Break(string text, in TextSettings settings)
    {
        s_measured.Measure(text, settings);
        if (!settings.BestFit || settings.FontSize <= 0) return BreakAt(settings.FontSize, settings);
        for (var size = Math.Min(settings.BestFitMax, LargestBestFit); size > Math.Max(settings.BestFitMin, 0); size--)
        {
            var pixels = BreakAt(size, settings);
            if (settings.VerticalOverflow || Height(settings) * pixels <= settings.Extents.Y + LineBreaker.Slack) return pixels;
        }
        return BreakAt(settings.BestFitMin, settings);
    }

    static float BreakAt(int size, in TextSettings settings)
    {
        var pixels = settings.FontSize > 0 ? (float)size / settings.FontSize * settings.Scale : 0;
        LineBreaker.Break(s_measured,
            settings.HorizontalOverflow || pixels <= 0 ? float.PositiveInfinity : settings.Extents.X / pixels, s_broken);
        return pixels;
    }

    /// <summary>The height of all lines, at the settings' font size.</summary>
    static float Height(in TextSettings settings)
    {
        float top = 0, bottom = 0;
        foreach (var line in s_broken)
        {
            var height = line.Size * LineHeight;
            bottom = MathF.Max(bottom, top + height);
            top += height * settings.LineSpacing;
        }
        return bottom;
    }

    static float LineHeight => s_measured.Font.Ascent + s_measured.Font.Descent;

    /// <summary>Drops the lines that don't fit, and positions the others vertically.</summary>
    void PlaceLines(float size)
    {
        if (_lines.Length < s_broken.Count) _lines = new TextLine[s_broken.Count];
        var room = _settings.VerticalOverflow || _settings.OutOfBounds ? float.PositiveInfinity : _settings.Extents.Y + LineBreaker.Slack;
        float top = 0, bottom = 0;
        _lineCount = 0;
        VisibleCount = _text!.Length;
        foreach (var line in s_broken)
        {
            var height = line.Size * LineHeight * size;
            if (top + height > room)
            {
                VisibleCount = line.First;
                break;
            }
            bottom = MathF.Max(bottom, top + height);
            _lines[_lineCount++] = new TextLine(line.First, -top, height);
            top += height * _settings.LineSpacing;
        }
        var spare = _settings.Extents.Y - bottom;
        var above = ((int)_settings.Anchor / 3) switch
        {
            0 => 0,
            1 => spare / 2,
            _ => spare,
        };
        var first = _settings.Extents.Y * (1 - _settings.Pivot.Y) - above;
        foreach (ref var line in _lines.AsSpan(0, _lineCount)) line = line with { Top = line.Top + first };
    }

    /// <summary>Writes vertices and units, line by line.</summary>
    void PlaceUnits(float size)
    {
        s_last = default;
        var isCut = VisibleCount < _text!.Length;
        _vertexCount = 4 * (isCut ? VisibleCount + 1 : VisibleCount);
        if (_vertices.Length < _vertexCount) _vertices = new TextVertex[Math.Max(_vertexCount, _vertices.Length * 2)];
        if (_units.Length <= VisibleCount) _units = new TextUnit[Math.Max(VisibleCount + 1, _units.Length * 2)];
        var pen = new Vector2(LineStart(0), _settings.Extents.Y * (1 - _settings.Pivot.Y));
        for (var i = 0; i < _lineCount; i++)
        {
            var line = s_broken[i];
            pen = new Vector2(LineStart(line.Width * size), MathF.Round(_lines[i].Top - line.Size * s_measured.Font.Ascent * size));
            if (s_measured.HasRightToLeft) pen.X = PlaceMixedLine(line, pen, size);
            else for (var unit = line.First; unit < line.End; unit++) pen.X += PlaceUnit(unit, pen, size);
        }
        _units[VisibleCount] = new TextUnit(pen.X, 0);
        if (isCut) PlaceNothing(VisibleCount, pen);
    }

    float PlaceMixedLine(in BrokenLine line, Vector2 pen, float size)
    {
        foreach (var unit in ReadingOrder.Sort(_text!, s_measured.Units, line.First, line.End)) pen.X += PlaceUnit(unit, pen, size);
        return pen.X;
    }

    float LineStart(float width)
    {
        var free = ((int)_settings.Anchor % 3) switch { 0 => 0, 1 => (_settings.Extents.X - width) / 2, _ => _settings.Extents.X - width };
        return free - _settings.Extents.X * _settings.Pivot.X;
    }

    /// <summary>Returns the pen's advance.</summary>
    float PlaceUnit(int index, Vector2 pen, float size)
    {
        ref readonly var unit = ref s_measured.Units[index];
        var width = unit.Width * size;
        _units[index] = new TextUnit(pen.X, width);
        if (unit.Glyph != Font.NoGlyph) PlaceGlyph(index, unit, pen, size);
        else if ((unit.Kinds & UnitKinds.Quad) != 0) PlaceQuad(index, pen, new Vector2(width), default, default, default, default);
        else PlaceNothing(index, pen);
        return width;
    }

    void PlaceGlyph(int index, in MeasuredUnit unit, Vector2 pen, float size)
    {
        if (s_last.Glyphs is not { } glyphs || s_last.Style != unit.Style || s_last.Face != unit.Face)
        {
            var style = s_measured.Styles[unit.Style];
            glyphs = s_atlas.Set(s_measured.Font.Face(unit.Face), style.Size * size, style.Style);
            s_last = (glyphs, unit.Style, unit.Face);
        }
        // Glyph quads lie on whole pixels; the fraction picks the subpixel variant.
        var x = pen.X + 0.5f / glyphs.Steps;
        var whole = MathF.Floor(x);
        var picture = glyphs.Get(unit.Glyph, (int)((x - whole) * glyphs.Steps));
        var seen = new Vector2(picture.Width, picture.Height) * glyphs.Stretch;
        var lowerLeft = new Vector2(whole, pen.Y) + new Vector2(picture.Left, picture.Top) * glyphs.Stretch - new Vector2(0, seen.Y);
        var (topLeft, topRight, bottomRight, bottomLeft) = picture.Corners(s_atlas.Texture);
        PlaceQuad(index, lowerLeft, seen, topLeft, topRight, bottomRight, bottomLeft);
    }

    void PlaceQuad(int index, Vector2 lowerLeft, Vector2 size, Vector2 uv0, Vector2 uv1, Vector2 uv2, Vector2 uv3)
    {
        var color = ColorAt(index);
        var corners = _vertices.AsSpan(4 * index, 4);
        corners[0] = new TextVertex(new Vector2(lowerLeft.X, lowerLeft.Y + size.Y), uv0, color);
        corners[1] = new TextVertex(lowerLeft + size, uv1, color);
        corners[2] = new TextVertex(new Vector2(lowerLeft.X + size.X, lowerLeft.Y), uv2, color);
        corners[3] = new TextVertex(lowerLeft, uv3, color);
    }

    void PlaceNothing(int index, Vector2 pen) => _vertices.AsSpan(4 * index, 4).Fill(new TextVertex(pen, default, ColorAt(index)));

    static Color32 ColorAt(int index) => s_measured.Styles[s_measured.Units[index].Style].Color;
}

/// <summary>A cached preferred width or height, with the input that it was computed for.</summary>
readonly record struct Measurement(string? Text, TextSettings Settings, float Value)
{
    public bool Is(string text, in TextSettings settings) => Text == text && Settings == settings;
}
