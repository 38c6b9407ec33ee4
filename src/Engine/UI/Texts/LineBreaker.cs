namespace Engine.UI.Texts;

/// <summary>Breaks a measured text into lines.</summary>
static class LineBreaker
{
    /// <summary>Tolerance for rounding: a rectangle that was sized from its text may come back slightly smaller.</summary>
    public const float Slack = 0.01f;

    /// <summary>Fills the list with at least one line, even for an empty text. The width is measured at the settings' font size.</summary>
    public static void Break(MeasuredText text, float width, List<BrokenLine> lines)
    {
        lines.Clear();
        var units = text.Units;
        var endsWithLineFeed = units.Length > 0 && (units[^1].Kinds & UnitKinds.NewLine) != 0;
        BrokenLine line = default;
        do
        {
            line = NextLine(units, text.Styles, line.End, width + Slack);
            lines.Add(line);
        }
        while (line.End < units.Length || endsWithLineFeed && line.First < line.End);
    }

    static BrokenLine NextLine(ReadOnlySpan<MeasuredUnit> units, ReadOnlySpan<TextStyle> styles, int start, float limit)
    {
        // Tags, quads and line feeds don't add to a line's height, but give it one if the line holds nothing else.
        var least = units.Length == 0 ? styles[0].Size : styles[units[Math.Min(start, units.Length - 1)].Style].Size;
        float pen = 0, inkEnd = 0;              // inkEnd excludes trailing spaces
        int size = 0, style = -1;
        BrokenLine best = default;              // the line up to the last break opportunity
        for (var i = start; i < units.Length; i++)
        {
            ref readonly var unit = ref units[i];
            if ((unit.Kinds & UnitKinds.NewLine) != 0) return Line(i + 1, pen);
            if ((unit.Kinds & UnitKinds.MayStartLine) != 0) best = Line(i, inkEnd);
            var isSpace = (unit.Kinds & UnitKinds.Space) != 0;
            if (!isSpace && unit.Width > 0 && pen + unit.Width > limit && inkEnd > 0) return best.End > start ? best : Line(i, inkEnd);
            pen += unit.Width;
            if (!isSpace) inkEnd = pen;
            if (unit.Style == style || (unit.Kinds & (UnitKinds.Tag | UnitKinds.Quad)) != 0) continue;
            style = unit.Style;
            size = Math.Max(size, styles[style].Size);
        }
        return Line(units.Length, pen);

        BrokenLine Line(int end, float width) => new(start, end, width, size > 0 ? size : least);
    }
}

/// <summary>
/// A line from unit First up to, not including, End. Size is that of its largest character. Both measures are at the settings' font
/// size.
/// </summary>
readonly record struct BrokenLine(int First, int End, float Width, int Size);
