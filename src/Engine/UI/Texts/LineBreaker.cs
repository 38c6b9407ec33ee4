namespace Engine.UI.Texts;

/// <summary>Breaks a measured text into lines.</summary>
static class LineBreaker
{
    /// <summary>Sizes that were worked out from a text come back a hair smaller.</summary>
    public const float Slack = 0.01f;

    /// <summary>Fills the list; there is always a line, also for an empty text. The width is that at the settings' own font size.</summary>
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
        // What makes a line no higher, tags, quads and a line feed, still gives it a height if it holds nothing else.
        var least = units.Length == 0 ? styles[0].Size : styles[units[Math.Min(start, units.Length - 1)].Style].Size;
        float pen = 0, inkEnd = 0;              // inkEnd: without spaces at the end
        int size = 0, style = -1;
        BrokenLine best = default;              // up to the last place where the line may end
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

/// <summary>The units from First to before End. Width and Size, that of its largest characters, are at the settings' own font size.</summary>
readonly record struct BrokenLine(int First, int End, float Width, int Size);
