/*
 * Checks the rich text label from its markup down to quads, clicks and pooled emoji. Label builds
 * a UIRichText in a window and lets a frame pass, after which Lines holds the laid out quads. Runs
 * turns these into a short text that the tests compare. The parser's functions are also called
 * directly, and the emoji tests need UIRichTextMgr.Init before a label uses an emoji.
 */
using System.Numerics;
using Client.Tests.UI;
using Client.UI.Framework.Handlers;
using Engine;
using Engine.Devices;
using Engine.Inputs;
using Engine.Scenes;
using Engine.UI.Texts;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.UI;

public sealed class RichTextTests : UITest
{
    /// <summary>
    /// The default width is large enough to keep the short markup of the tests on one line, so a
    /// second line there comes from a break in the markup.
    /// </summary>
    static UIRichText Label(string markup, float width = 2000)
    {
        var label = Box("label", Window("Fight").Transform, width, 100).SceneObject.Add<UIRichText>();
        label.text = markup;
        Frame();            // lays it out again if its glyphs made the atlas grow
        return label;
    }

    /// <summary>Each line as runs of quads, such as "2xff0000 _ff0000": two red glyphs and a red underline.</summary>
    static string Runs(UIRichText label) => string.Join(" / ", label.Lines.Select(line =>
    {
        List<(int Count, string Look)> runs = [];
        foreach (var quad in line.charDatas)
        {
            // The quad's type picks the sign: 0 is a glyph, 1 an underline and 2 a strike through.
            // A second colour follows only if top and bottom differ, as in "xff0000>00ff00".
            var look = "x_-"[(int)quad.cType] + Hex(quad.top) + (quad.top == quad.bottom ? "" : ">" + Hex(quad.bottom));
            // Only neighbouring glyphs of the same look are counted together. Each underline or
            // strike keeps an entry of its own, so a line drawn in two pieces shows up as two.
            if (look[0] == 'x' && runs is [.., var last] && last.Look == look) runs[^1] = (last.Count + 1, look);
            else runs.Add((1, look));
        }
        return string.Join(' ', runs.Select(run => run.Look[0] == 'x' ? run.Count + run.Look : run.Look));
    }));

    /// <summary>
    /// Black is the colour of text without a tag and gives an empty string. A tag that asks for
    /// black therefore can't be told from no tag.
    /// </summary>
    static string Hex(Color32 color) => color == new Color32(0, 0, 0) ? "" : $"{color.R:x2}{color.G:x2}{color.B:x2}";

    /// <summary>
    /// Spaces make no quad, so "a b" counts 2. A three-digit f00 gives ef0000, and an unreadable
    /// colour leaves the current one in force. Stray closing tags vanish, except for u and p:
    /// "&lt;/u&gt;&lt;/p&gt;" is drawn as its 8 characters. The emoji character counts 2, one for
    /// each UTF-16 unit.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("a b<r>c\nd", "2x / 1x / 1x")]
    [InlineData("a<c=ff0000>bc</c>d", "1x 2xff0000 1x")]
    [InlineData("<c=fff>a<c=ff000000ff00>b", "1xefefef 1xff0000>00ff00")]
    [InlineData("<c=f00>a<c=ffzz00>b<c=crimson>c", "3xef0000")]
    [InlineData("<u>a<c=00ff00>b</u><d>c</d>", "1x _ 1x00ff00 _00ff00 1x00ff00 -")]
    [InlineData("<u>a<r>b", "1x _ / 1x _")]
    [InlineData("<p=x><c=00ff00>a</p>b", "1x00ff00 1x")]
    [InlineData("</c></s></b></i></d>a", "1x")]
    [InlineData("</u></p>", "8x")]
    [InlineData("<B><e=><s=x><e=y>", "17x")]
    [InlineData("<<b>a<u", "7x")]
    [InlineData("😀", "2x")]
    public void Markup_becomes_runs_and_bad_tags_stay_text(string markup, string runs) => Assert.Equal(runs, Runs(Label(markup)));

    /// <summary>
    /// A shortcut takes at most two digits, so "/123" becomes emoji 12 and a 3, and "/05" loses its
    /// zero. A slash without a digit behind it stays as it is.
    /// </summary>
    [Theory]
    [InlineData("/12ab /123 /1a /05", "<e=12>ab <e=12>3 <e=1>a <e=5>")]
    [InlineData("/a //1 /1/", "/a /<e=1> <e=1>/")]
    public void Chat_shortcuts_become_emoji_tags(string chat, string markup) =>
        Assert.Equal(markup, UIRichTextParser.ConvertChatStringToRichText(chat));

    [Fact]
    public void The_pattern_parser_marks_only_well_formed_tags()
    {
        Assert.Equal("<c=fff><s=12>\n</d>\n", UIRichTextParser.Parse("<c=fff><s=12><r></d>", out var mask, out var arguments, true));
        // The mask has its entry at the place where a tag starts in the returned text. Its last
        // three digits are the tag's length: 6006 for the 6 characters of "<s=12>" and 15004 for
        // the 4 of "</d>". The break tag has already become a line feed by then.
        Assert.Equal([(7, 6006, "12"), (14, 15004, "</d>")],
            mask.Index().Where(at => at.Item != 0).Select(at => (at.Index, at.Item, arguments[at.Index])));
    }

    [Fact]
    public void Sizes_are_limited_and_limits_cut_the_source()
    {
        // Equal widths show that both sizes end at the same limit.
        Assert.Equal(Label("<s=300>W").PreferredWidth, Label("<s=99999>W").PreferredWidth);
        var label = Label("<b>ab</b>");
        // The limit counts characters of the source, tags included. Seven of them leave "<b>ab</",
        // which draws a, b and the broken tag's two characters. With rich text off, all seven are
        // drawn.
        label.maxChars = 7;
        Assert.Equal("4x", Runs(label));
        label.enableRichText = false;
        Assert.Equal("7x", Runs(label));
    }

    [Fact]
    public void Lines_wrap_align_and_are_cut_at_the_height()
    {
        var three = Label("HHH").PreferredWidth;
        // One unit more than three letters need leaves room for rounding, so seven letters wrap as
        // 3, 3 and 1.
        var label = Label("HHHHHHH", three + 1);
        label.lineSpacing = 4;
        label.alignment = TextAnchor.LowerRight;
        Assert.Equal(("3x / 3x / 1x", 128), (Runs(label), label.PreferredHeight));
        // Aligned to the right, the single letter of the last line stands below the third letter
        // of the first.
        Assert.Equal(label.Lines[0].charDatas[2].origin.X, label.Lines[2].charDatas[0].origin.X, 0.01f);
        Assert.Equal(10, label.Lines[0].charDatas[0].origin.Y, 1f);         // too tall, so it starts at the top

        label.verticalOverflow = UIRichText.VerticalWrapMode.Truncate;
        // The text is 128 high and the label 100, so the third line is dropped.
        Assert.Equal("3x / 3x", Runs(label));
        label.verticalOverflow = UIRichText.VerticalWrapMode.Overflow;
        label.isAutoAdaptiveWidthHeight = true;
        Frames(3);
        Assert.Equal(new Vector2(three + 1, 128), label.RectTransform.SizeDelta);
    }

    [Fact]
    public void A_link_that_wraps_is_hit_on_both_lines()
    {
        // Four letters fit on a line, so the link covers the last two of the first line and the
        // first two of the second. Each tap adds a dot after whatever the link reported, which
        // gives two dots, four hits with their dots and two more dots.
        var label = Label("HH<p=far>HHHH</p>HH", Label("HHHH").PreferredWidth + 1);
        List<string> hits = [];
        label.onLinkClick = hits.Add;
        foreach (var quad in label.Lines.SelectMany(line => line.charDatas).ToArray())
        {
            Tap(quad.origin.X + 8, quad.origin.Y + 8);
            hits.Add(".");
        }
        Assert.Equal("..far.far.far.far...", string.Concat(hits));
    }

    [Fact]
    public void A_drag_on_a_link_is_no_click_and_does_not_block_the_next_one()
    {
        var label = Label("<p=far>HHHHHHHH</p>", width: 400);
        label.SceneObject.Add<OnUIEventHandle>();           // a text alone is never dragged, which leaves drags to a scroll view around it
        List<string> hits = [];
        label.onLinkClick = hits.Add;
        var start = label.Lines[0].charDatas[0].origin + new Vector2(8);
        // Tap counts from the middle of the screen, but a posted event counts from its corner, so
        // half the screen is added.
        var x = Screen.Width / 2f + start.X;
        var y = Screen.Height / 2f + start.Y;
        // Press and release both lie on the link, 60 units apart. Only the movement tells this
        // drag from a click.
        foreach (var (kind, offset) in new[] { (InputKind.ButtonDown, 0), (InputKind.Move, 60), (InputKind.ButtonUp, 60) })
        {
            Input.Post(InputEvent.Mouse(kind, x + offset, y));
            Frames(2);
        }
        Assert.Empty(hits);
        Tap(start.X + 60, start.Y);
        Assert.Equal(["far"], hits);
    }

    [Fact]
    public void Glyphs_are_taken_again_in_the_frame_in_which_the_atlas_changes()
    {
        var label = Label("H");
        var version = GlyphAtlas.Shared.Version;
        // Each step asks for a new size of M and so fills the shared atlas until its version
        // changes. The label must then have the current glyph after a single frame.
        for (var size = 256f; version == GlyphAtlas.Shared.Version; size -= 0.125f)
            Font.BuiltIn.GetGlyph('M', size, FontStyle.Normal, 1);
        Frame();
        Assert.Equal(Font.BuiltIn.GetGlyph('H', 28, FontStyle.Normal, 1), label.Lines[0].charDatas[0].glyph);
    }

    [Fact]
    public void Emoji_take_their_size_from_the_name_and_are_pooled_for_ten_seconds()
    {
        // The first name ends in a size, 64x56, which the emoji must take over. The second has no
        // such ending.
        ResInfosResource.Read(ResInfosResource.Write([new ResInfo { nResID = 7001, strName = "t_a_64x56" },
            new ResInfo { nResID = 7002, strName = "t_b_x3" }]));
        UIRichTextMgr.Init();
        var label = Label("<e=1><e=2>", 200);
        Frame();
        var first = (Engine.UI.Layout.RectTransform)label.Transform.Child(0);
        var second = label.Transform.Child(1);
        // The label is 200 by 100, so its top left corner is (-100, 50). The first emoji's centre
        // is at -100 + 32 = -68 and 50 - 28 = 22. The second starts at -36, and its centre at -4
        // fits a width of 64.
        Assert.Equal((new Vector2(64, 56), new Vector3(-68, 22, 0), new Vector3(-4, 18, 0)),
            (first.SizeDelta, first.LocalPosition, second.LocalPosition));

        label.text = "<e=2>";
        Frames(2);
        // The new text must take the object already made for this emoji, not create another.
        Assert.Equal((second, 1), (label.Transform.Child(0), label.Transform.ChildCount));
        for (var i = 0; i < 220; i++)
        {
            // Frames of 0.1 seconds make 22 seconds in all. The unused emoji has to live through
            // the first nine and be gone at the end. Comparing with null works here because a
            // destroyed object counts as equal to null, though the variable is never set again.
            Assert.True(i > 90 || first != null);
            UIRichTextMgr.Update();
            Frame(0.1);
        }
        Assert.True(first == null && second != null);
    }

    [Fact]
    public void Only_the_newest_pool_of_emoji_outlives_its_scene()
    {
        UIRichTextMgr.Init();
        UIRichTextMgr.Destroy();
        UIRichTextMgr.Init();
        var pools = Scene.Roots.Where(static root => root.Name == UIRichTextMgr.RICH_TEXT_RES_POOL_NODE);
        // The pool of the first Init is still among the roots after Destroy, but it has lost the
        // mark that carries it over a scene switch.
        Assert.Equal([false, true], pools.Select(static pool => pool.SceneObject.SurvivesSceneSwitch));
    }
}
