/*
 * Turns a text into one MeasuredUnit per UTF-16 unit, so that line breaking and placement can work
 * by text position without reading tags again. Measure walks the tags in order: MeasureRun fills
 * the text between them, glyph by glyph or through Shape, and the tags themselves get zero width
 * unless they are quads. Both paths report to ShowAt, which marks where lines may start. Units
 * refer to Styles by index, and both spans hold only until another text is measured.
 */
using System.Runtime.InteropServices;

namespace Engine.UI.Texts;

/// <summary>
/// A text with its tags parsed and its characters measured, before line breaking. Widths are at the settings' font size and scale with
/// it. One instance is reused for all texts.
/// </summary>
sealed class MeasuredText
{
    readonly List<TextTag> _tags = [];
    readonly List<TextStyle> _styles = [];
    /// <summary>
    /// A stack of the style indices to return to at end tags.
    /// </summary>
    readonly List<int> _outer = [];
    readonly List<(int Unit, int Number, float Width)> _clusters = [];
    MeasuredUnit[] _units = new MeasuredUnit[64];
    string? _text;
    TextSettings _settings;
    Font _font = Font.BuiltIn;
    char _before;               // the last visible character; '\0' at the start
    int _lineMayStartAt;        // the unit after that character

    public ReadOnlySpan<MeasuredUnit> Units => _units.AsSpan(0, _text?.Length ?? 0);
    public ReadOnlySpan<TextStyle> Styles => CollectionsMarshal.AsSpan(_styles);
    public Font Font => _font;
    public bool HasRightToLeft { get; private set; }

    public void Measure(string text, in TextSettings settings)
    {
        // Compares only what affects units or styles. Extents, line spacing, scale and best fit
        // are left out, so best fit can try many sizes without measuring again.
        if (_text == text && _settings.RichText == settings.RichText
            && _settings.Font == settings.Font && _settings.FontVersion == settings.FontVersion && _settings.FontSize == settings.FontSize
            && _settings.Style == settings.Style && _settings.Color == settings.Color) return;
        _text = text;
        _settings = settings;
        _font = settings.Font ?? Font.BuiltIn;
        if (_units.Length < text.Length) _units = new MeasuredUnit[Math.Max(text.Length, _units.Length * 2)];
        _tags.Clear();
        _styles.Clear();
        _outer.Clear();
        _styles.Add(new TextStyle(settings.FontSize, settings.Style, settings.Color));
        _before = '\0';
        _lineMayStartAt = 0;
        HasRightToLeft = false;
        if (settings.RichText) TextTags.Read(text, _tags);
        int at = 0, style = 0;
        foreach (var tag in _tags)
        {
            MeasureRun(at, tag.Start, style);
            at = tag.Start + tag.Length;
            var outside = style;
            if (tag.IsEnd)
            {
                // The stack can't be empty here, because TextTags.Read keeps only matched tags,
                // which nest properly.
                style = _outer[^1];
                _outer.RemoveAt(_outer.Count - 1);
            }
            else if (tag.Kind != TextTagKind.Quad)
            {
                _outer.Add(style);
                _styles.Add(Apply(tag, _styles[style]));
                style = _styles.Count - 1;
            }
            _units.AsSpan(tag.Start, tag.Length).Fill(new MeasuredUnit(0, Font.NoGlyph, (ushort)outside, 0, UnitKinds.Tag));
            if (tag.Kind != TextTagKind.Quad) continue;
            _units[tag.Start] = new MeasuredUnit(tag.Value, Font.NoGlyph, (ushort)outside, 0, UnitKinds.Quad);
            // For line breaking the quad counts as one ideographic space, and the length puts the
            // next possible line start after its whole tag.
            ShowAt(tag.Start, '\u3000', tag.Length);
        }
        MeasureRun(at, text.Length, style);
    }

    /// <summary>
    /// A size tag replaces the outer size, but the generator's factor still applies: with font size
    /// 14, a best fit of 7 and scale 1, size=28 is drawn at 14.
    /// </summary>
    static TextStyle Apply(in TextTag tag, TextStyle outer) => tag.Kind switch
    {
        TextTagKind.Bold => outer with { Style = outer.Style | FontStyle.Bold },
        TextTagKind.Italic => outer with { Style = outer.Style | FontStyle.Italic },
        TextTagKind.Size => outer with { Size = tag.Value },
        _ => outer with { Color = tag.Color },
    };

    void MeasureRun(int start, int end, int style)
    {
        var text = _text!;
        float size = _styles[style].Size;
        for (var i = start; i < end;)
        {
            var c = text[i];
            // A base character is shaped together with the mark after it, hence the look at the
            // next unit. A tag between them ends the run and separates them.
            if (Characters.IsJoining(c) || Characters.IsMark(c) || c > ' ' && i + 1 < end && Characters.IsMark(text[i + 1]))
            {
                var joined = i + 1;
                while (joined < end && (Characters.IsJoining(text[joined]) || Characters.IsMark(text[joined]))) joined++;
                Shape(i, joined, style);
                i = joined;
                continue;
            }
            var isPair = char.IsHighSurrogate(c) && i + 1 < end && char.IsLowSurrogate(text[i + 1]);
            var glyph = _font.Find(isPair ? char.ConvertToUtf32(c, text[i + 1]) : c);
            var kinds = Characters.IsSpace(c) ? UnitKinds.Space : UnitKinds.None;
            if (c == '\n') kinds = UnitKinds.NewLine;
            _units[i] = new MeasuredUnit(glyph.Width * size, glyph.Glyph, (ushort)style, glyph.Face, kinds);
            // The first unit carries the pair's whole width, so this one adds nothing to a line's
            // sum.
            if (isPair) _units[i + 1] = new MeasuredUnit(0, Font.NoGlyph, (ushort)style, 0, 0);
            ShowAt(i, c, isPair ? 2 : 1);
            i += isPair ? 2 : 1;
        }
    }

    /// <summary>Records a visible character, and marks a break opportunity before it if there is one.</summary>
    void ShowAt(int unit, char c, int length)
    {
        // The flag goes to the unit after the previous character, not to this one, so tags in
        // between move to the new line. With "a " at 0 and 1, a bold tag at 2 to 4 and "b" at 5,
        // unit 2 is marked.
        if (!Characters.IsSpace(c) && _before != '\0' && (Characters.IsSpace(_before) || Characters.MayPart(_before, c)))
            _units[_lineMayStartAt].Kinds |= UnitKinds.MayStartLine;
        _before = c;
        _lineMayStartAt = unit + length;
    }

    void Shape(int start, int end, int style)
    {
        var text = _text!;
        float size = _styles[style].Size;
        var face = _font.Find(text[start]).Face;
        _clusters.Clear();
        var rightToLeft = _font.Face(face).Shape(text, start, end - start, _clusters);
        HasRightToLeft |= rightToLeft;
        var kinds = rightToLeft ? UnitKinds.RightToLeft : 0;
        // Clusters may cover several units, and those without an entry of their own must not keep
        // values from an earlier text.
        _units.AsSpan(start, end - start).Fill(new MeasuredUnit(0, Font.NoGlyph, (ushort)style, 0, kinds));
        foreach (var (unit, number, width) in _clusters)
            _units[start + unit] = new MeasuredUnit(width * size, number, (ushort)style, face, kinds);
        ShowAt(start, text[start], end - start);
    }
}

record struct TextStyle(int Size, FontStyle Style, Color32 Color);

[Flags]
enum UnitKinds : byte
{
    None = 0,
    Space = 1,
    NewLine = 2,
    Tag = 4,
    /// <summary>A square placeholder from a quad tag, not a glyph.</summary>
    Quad = 8,
    /// <summary>
    /// Set on a shaped run's units even where they have no glyph, so that ReadingOrder reverses the
    /// run as a whole.
    /// </summary>
    RightToLeft = 16,
    /// <summary>A line may break before this unit.</summary>
    MayStartLine = 32,
}

/// <summary>One UTF-16 unit of a text.</summary>
record struct MeasuredUnit(float Width, int Glyph, ushort Style, byte Face, UnitKinds Kinds);
