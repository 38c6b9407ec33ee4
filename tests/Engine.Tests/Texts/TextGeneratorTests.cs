/*
 * Checks how text becomes lines, units and vertices: wrapping, cutting, best fit, tags, anchors,
 * right-to-left order and allocation. Most tests build settings with the Settings helper, run the
 * shared generator through the Generate helper, which also checks the sizes of the results, and
 * then read Lines, Units or Vertices. These results belong to the latest call, so they must be
 * read before the next one. The tag test reads a MeasuredText directly, since styles are easier to
 * see there than in vertices.
 */
using System.Numerics;
using Engine.UI.Texts;
using Xunit;

namespace Engine.Tests.Texts;

/// <summary>
/// The tests use East Asian characters, whose width equals the font size (10 here), so that expected values are easy to work out.
/// </summary>
public class TextGeneratorTests
{
    const int Size = 10;

    readonly TextGenerator _generator = new();
    readonly float _lineHeight = Size * (Font.BuiltIn.Ascent + Font.BuiltIn.Descent);

    /// <summary>
    /// The pivot (0, 1) puts the origin at the rectangle's top left corner, so x counts from 0 and
    /// lines go down into negative y.
    /// </summary>
    static TextSettings Settings(float width = 1000, float height = 1000) =>
        new() { FontSize = Size, RichText = true, Extents = new Vector2(width, height), Pivot = new Vector2(0, 1) };

    /// <summary>
    /// Stands in for a direct call wherever the results are read, so that each case also checks the
    /// array lengths.
    /// </summary>
    void Generate(string text, in TextSettings settings)
    {
        _generator.Generate(text, settings);
        var visible = _generator.VisibleCount;
        // There are four vertices for each visible character, and four more if the text was cut.
        // With 2 of 4 characters visible that makes 12, with all 4 visible 16.
        Assert.Equal(4 * (visible == text.Length ? visible : visible + 1), _generator.Vertices.Length);
        Assert.Equal(visible + 1, _generator.Units.Length);
    }

    /// <summary>
    /// Joins the lines with bars. A line ends where the next begins, and the last ends at the
    /// visible count, so characters that were cut don't appear.
    /// </summary>
    string Lines(string text)
    {
        var lines = _generator.Lines;
        var parts = new string[lines.Length];
        for (var i = 0; i < parts.Length; i++)
            parts[i] = text[lines[i].First..(i + 1 < parts.Length ? lines[i + 1].First : _generator.VisibleCount)];
        return string.Join('|', parts);
    }

    [Theory]
    [InlineData("one two three", "one two", "one two |three")]
    [InlineData("one   two", "one", "one   |two")]
    [InlineData("one\u00a0two three", "one two", "one\u00a0two |three")]
    [InlineData("one\u00a0two", "one t", "one\u00a0t|wo")]
    [InlineData("a very longword", "longw", "a very |longw|ord")]
    [InlineData("中文字符", "中文", "中文|字符")]
    [InlineData("中文 字符", "中文", "中文 |字符")]
    [InlineData("中文，字符", "中文", "中|文，|字符")]
    [InlineData("中（文字）", "中文", "中|（文|字）")]
    [InlineData("ab中", "ab", "ab|中")]
    [InlineData("中😀😀", "中", "中|😀|😀")]
    [InlineData("one <b>two</b> three", "one two", "one <b>two</b> |three")]
    [InlineData("中<quad material=1 size=10>文", "中", "中|<quad material=1 size=10>|文")]
    [InlineData("ที่ที่ที่", "ที่", "ที่|ที่|ที่")]
    [InlineData("a\n\nb\n", "a", "a\n|\n|b\n|")]
    [InlineData("", "a", "")]
    public void Text_wraps(string text, string fits, string lines)
    {
        // The width is measured from a sample rather than written as a number, so the rows don't
        // depend on the font's letter widths. In the first row "one two" just fits and the space
        // after it hangs over the edge without forcing an earlier break.
        Generate(text, Settings(_generator.PreferredWidth(fits, Settings())));
        Assert.Equal(lines, Lines(text));
        // Measuring alone must count as many lines as generating does. A line break at the end
        // counts too: "a\n\nb\n" has four lines, the last one empty.
        Assert.Equal(_generator.Lines.Length * _lineHeight,
            _generator.PreferredHeight(text, Settings(_generator.PreferredWidth(fits, Settings()))), 0.01f);
    }

    /// <summary>
    /// Room is given in line heights. With spacing 1.5 the second line would end at 2.5 of them, so
    /// a room of 2 shows the first line and its line break, 4 characters.
    /// </summary>
    [Theory]
    [InlineData("one\ntwo\nthree", 2, 1f, 8, "one\n|two\n")]
    [InlineData("one\ntwo\nthree", 2, 1.5f, 4, "one\n")]
    [InlineData("one\ntwo", 2, 1f, 7, "one\n|two")]
    [InlineData("one", 0.9f, 1f, 0, "")]
    [InlineData("<size=30>one</size>", 2, 1f, 0, "")]
    [InlineData("中文字符", 1, 1f, 2, "中文")]
    public void Lines_that_do_not_fit_are_cut(string text, float linesOfRoom, float spacing, int visible, string lines)
    {
        var settings = Settings(2 * Size, linesOfRoom * _lineHeight) with { LineSpacing = spacing };
        // The width holds two East Asian characters. Rows that start with an ASCII character may
        // overflow it, so they break at line breaks alone and the row's line count stays plain.
        if (text[0] < 128) settings.HorizontalOverflow = true;
        Generate(text, settings);
        Assert.Equal(visible, _generator.VisibleCount);
        Assert.Equal(lines, Lines(text));

        // Either of the two settings must lift the cut and show the whole text.
        Generate(text, settings with { OutOfBounds = true });
        Assert.Equal(text.Length, _generator.VisibleCount);
        Generate(text, settings with { VerticalOverflow = true });
        Assert.Equal(text.Length, _generator.VisibleCount);
    }

    /// <summary>Text decorations use that quad's position and colour.</summary>
    [Fact]
    public void A_cut_text_has_an_empty_quad_behind_it()
    {
        Generate("<color=#ff0000>中文字符</color>", Settings(2 * Size, _lineHeight));
        // The four vertices after the visible ones. All lie at x = 20, where the two visible
        // characters of width 10 end, and they keep the colour of the tag that was open there.
        var last = _generator.Vertices[^4..];
        Assert.Equal(2 * Size, last[0].Position.X);
        Assert.Equal(new Color32(255, 0, 0), last[0].Color);
        for (var i = 1; i < 4; i++) Assert.Equal(last[0], last[i]);
    }

    /// <summary>
    /// In the first row three characters of size 14 need 42 of the 60 units of width, so the height
    /// decides. In the second, size 10 puts three characters on each of two lines; at 11 three
    /// would need 33 of 30, and the third line this causes is too high. Where nothing fits, the
    /// minimum of 8 is used.
    /// </summary>
    [Theory]
    [InlineData("中文字", 60, 20, 14)]              // one line, as high as the room
    [InlineData("中文字中文字", 30, 30, 10)]        // two lines
    [InlineData("中文字中文字", 30, 10, 8)]         // never fits
    [InlineData("中文字", 60, 0, 8)]
    [InlineData("中文字", 60, 500, 20)]
    public void Best_fit_takes_the_largest_size_at_which_all_shows(string text, float width, float height, int size)
    {
        var settings = Settings(width, height) with { BestFit = true, BestFitMin = 8, BestFitMax = 20 };
        Generate(text, settings with { OutOfBounds = true });
        // These characters are as wide as the font size, so a unit's width reveals the size that
        // was chosen.
        Assert.Equal(size, _generator.Units[0].Width, 0.01f);
        Assert.Equal(_generator.Lines.Length * _lineHeight * size / Size, _generator.PreferredHeight(text, settings), 0.01f);
        // The preferred width is that of the largest allowed size, 20 for each character, whatever
        // size was fitted. The preferred height above follows the fitted size.
        Assert.Equal(text.Length * 20, _generator.PreferredWidth(text, settings), 0.01f);
    }

    /// <summary>
    /// Each row has the markup, the visible text, and a letter for each character that is bold, italic, of size 20 or red.
    /// </summary>
    [Theory]
    [InlineData("a<b>b<i>c</i></b>d", "abcd", " bB ")]
    [InlineData("<size=20>a<color=#f00>b</color></size>c", "abc", "sR ")]
    [InlineData("<color=#ff0000ff>a<color=green>b</color>c</color>", "abc", "r r")]
    [InlineData("<color=red>a<b>b</color>c</b>", "a<b>bc</b>", "rrrrr     ")]
    [InlineData("<b>a", "<b>a", "    ")]
    [InlineData("a</b><u>b</u><color=#12>c</color>", "a</b><u>b</u><color=#12>c</color>", null)]
    [InlineData("a < b > c <> <b >", "a < b > c <> <b >", null)]
    [InlineData("<size=1x>a</size>", "<size=1x>a</size>", null)]
    public void Tags_change_their_text(string text, string shown, string? styles)
    {
        // Goes past the generator, as a style is found by the index that each unit keeps into the
        // list of styles.
        var measured = new MeasuredText();
        measured.Measure(text, Settings());
        string units = "", marks = "";
        for (var i = 0; i < text.Length; i++)
        {
            // Characters of a recognised tag are skipped; a tag that isn't recognised or has no
            // partner stays in the shown text. In the fourth row the bold pair crosses the end of
            // the colour, so it is shown as text while the colour still works.
            if ((measured.Units[i].Kinds & UnitKinds.Tag) != 0) continue;
            var style = measured.Styles[measured.Units[i].Style];
            units += text[i];
            // The first match wins, so bold hides size and colour, and the mark for both size 20
            // and red must come before those for one of them.
            marks += style switch
            {
                { Style: FontStyle.BoldAndItalic } => 'B',
                { Style: FontStyle.Bold } => 'b',
                { Size: 20, Color: { R: 255, G: 0 } } => 'R',
                { Size: 20 } => 's',
                { Color: { R: 255, G: 0 } } => 'r',
                _ => ' ',
            };
        }
        Assert.Equal(shown, units);
        // Null in a row means that no character has a style.
        Assert.Equal(styles ?? new string(' ', marks.Length), marks);
        Generate(text, Settings());
    }

    [Fact]
    public void A_quad_is_a_square_on_the_baseline()
    {
        const string Text = "中<quad material=1 size=20>文";
        Generate(Text, Settings() with { Scale = 2 });
        // The quad is drawn by the first character of its tag, which has index 1.
        var quad = _generator.Vertices.Slice(4 * 1, 4);
        // The quad's size of 20 neither lowers the baseline nor raises the line: both follow the
        // font size of 10 times the scale of 2.
        var baseline = MathF.Round(-2 * Size * Font.BuiltIn.Ascent);
        // Corners go from top left to top right, bottom right and bottom left. The character
        // before takes 20 units, and the quad's 20 become 40, so it spans 20 to 60.
        Assert.Equal([new Vector2(20, baseline + 40), new Vector2(60, baseline + 40), new Vector2(60, baseline), new Vector2(20, baseline)],
            quad.ToArray().Select(v => v.Position));
        Assert.Equal(60, _generator.Units[Text.IndexOf('文')].X);
        Assert.Equal(2 * _lineHeight, _generator.Lines[0].Height, 0.01f);
    }

    /// <summary>
    /// Each row expects the x of the first and last line and the first line's top, in a 100 by 100 rectangle centred on the origin.
    /// </summary>
    [Theory]
    [InlineData(TextAnchor.UpperLeft, -50, -50, 50)]
    [InlineData(TextAnchor.MiddleCenter, -15, -10, 0)]
    [InlineData(TextAnchor.LowerRight, 20, 30, -50)]
    public void Anchors_place_lines(TextAnchor anchor, float first, float last, float top)
    {
        Generate("中文字\n中文", Settings(100, 100) with { Anchor = anchor, Pivot = new Vector2(0.5f, 0.5f) });
        Assert.Equal(first, _generator.Units[0].X, 0.01f);
        Assert.Equal(last, _generator.Units[4].X, 0.01f);
        // Two lines hang from 50, straddle 0 or stand on -50. The factor is therefore 0, 1 or 2
        // line heights, which is what 1 - top / 50 gives.
        Assert.Equal(top + _lineHeight * (1 - top / 50), _generator.Lines[0].Top, 0.01f);
    }

    /// <summary>
    /// Underlines are drawn with the middle of a dash: a third of its length is cut off at each end by moving v alone,
    /// down at the left and up at the right.
    /// </summary>
    [Fact]
    public void The_middle_of_a_dash_is_found_by_moving_v()
    {
        Generate("—", Settings() with { FontSize = 40 });
        var corners = _generator.Vertices;
        var atlas = GlyphAtlas.Shared.Texture;
        // Cuts 0.3 of the picture's extent along v from each end, a little less than the third
        // that is used for underlines, so the checked stretch is slightly longer.
        var shift = 0.3f * MathF.Abs(corners[0].Uv.Y - corners[2].Uv.Y);
        float left = corners[0].Uv.Y - shift, right = corners[1].Uv.Y + shift;
        // The top left and bottom left corners share one v, so the dash's length runs along v in
        // the atlas and u runs across it.
        Assert.Equal(corners[0].Uv.Y, corners[3].Uv.Y);
        Assert.True(left > right);
        // Walks the centre of the stroke pixel by pixel. Each must be fully covered, or a
        // stretched underline would show faded ends.
        for (var v = right; v < left; v += 1f / atlas.Height)
            Assert.Equal(255,
                atlas.Data[(int)(v * atlas.Height) * atlas.Width + (int)((corners[0].Uv.X + corners[2].Uv.X) / 2 * atlas.Width)]);
    }

    [Fact]
    public void One_cluster_is_one_picture_with_its_marks()
    {
        // The last text hangs 200,000 marks on one letter, which must still come out as a single
        // picture.
        foreach (var (text, clusters) in new[] { ("ที่", 1), ("น้ำ", 1), ("e\u0301", 1), ("لا", 1), ("กา", 2),
            ("a" + new string('\u0301', 200_000), 1) })
        {
            Generate(text, Settings());
            var drawn = 0;
            // A character that is drawn as part of another's picture has an empty quad, whose
            // opposite corners are equal.
            for (var i = 0; i < text.Length; i++)
                if (_generator.Vertices[4 * i] != _generator.Vertices[4 * i + 2]) drawn++;
            Assert.True(clusters == drawn, $"{text[..Math.Min(9, text.Length)]}: {drawn}");
        }
    }

    [Fact]
    public void Arabic_runs_from_right_to_left_and_its_numbers_do_not()
    {
        const string Text = "a اب 12 ج b";
        Generate(Text, Settings());
        // Sorts the characters by where they stand, which gives the order seen from left to right.
        // The Arabic letters come out reversed, while 12 keeps its digits in order.
        var order = Enumerable.Range(0, Text.Length).OrderBy(i => _generator.Units[i].X).Select(i => Text[i]);
        Assert.Equal("a ج 12 با b", string.Concat(order));
    }

    [Fact]
    public void Nothing_is_allocated_for_texts_of_the_same_kind()
    {
        const string Text = "A <color=#ff0000>wrapped</color> text with <b>tags</b>, 中文 and <quad size=10> ที่นี่";
        // Two texts that differ in the last character take turns, so each round has to generate
        // anew; the repeated call in the same round finds nothing to do and returns false.
        string[] texts = [Text + "1", Text + "2"];
        foreach (var settings in new[] { Settings(100), Settings(100, 30) with { BestFit = true, BestFitMin = 5, BestFitMax = 20 } })
        {
            long before = 0;
            for (var i = 0; i < 14; i++)
            {
                // Four rounds fill the buffers and the atlas before counting starts. The ten
                // rounds after them must not allocate a single byte.
                if (i == 4) before = GC.GetAllocatedBytesForCurrentThread();
                Assert.True(_generator.Generate(texts[i % 2], settings));
                Assert.False(_generator.Generate(texts[i % 2], settings));
                _generator.PreferredHeight(texts[i % 2], settings);
            }
            Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        }
    }
}
