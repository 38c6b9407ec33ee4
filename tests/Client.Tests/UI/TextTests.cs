using System.Xml;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Framework.Statuses;
using Client.UI.Kit;
using Client.UI.Widgets.Texts;
using Engine.UI.Texts;
using Xunit;

namespace Client.Tests.UI;

public sealed class TextTests : UITest
{
    [Theory]
    [InlineData("<u>a<u>b</u>c</u>d", "abcd", "0-3")]
    [InlineData("</u>ab<u>", "ab", "")]
    [InlineData("<u>a😀b</u>", "a<quad material=1 size=27>b", "0-27")]
    [InlineData("<u>x<color=red>y</color></u>", "x<color=red>y</color>", "0-1 1-13 13-21")]
    public void Emoji_become_quads_and_underline_tags_spans(string raw, string laidOut, string spans)
    {
        var (text, index) = (new ProcessedText(), new AtlasIndexAsset { imageList = [new() { name = "1f600" }] });
        Assert.Equal(laidOut, text.ProcessText_Quad(raw, index, 24, UnderlineMode.Tags));
        Assert.Equal(spans, string.Join(' ', text.Underlines.Select(span => $"{span.startIdx}-{span.endIdx}")));
    }

    [Fact]
    public void A_cut_parts_no_tag_and_no_emoji() => Assert.Equal(
        ["", "<b>a</b>", "<b>a<i>👨‍👩‍👦</i></b>", "<b>a<i>👨‍👩‍👦</i></b><u>b</u>"],
        Enumerable.Range(0, 4).Select(new RichTextCut("<b>a<i>👨‍👩‍👦</i></b><u>bc</u>").First));

    [Fact]
    public void A_broken_translation_still_shows()
    {
        ZVDynDoc.SetDocLabel(new() { [7] = "STRING0 { STRING1" });
        var label = Box("label", Root).SceneObject.Add<Text>();
        var doc = label.SceneObject.Add<ZVDynDoc>();
        doc.m_id = 7;
        Expect("The text 7");
        doc.SetLocalTextOneStr("wood");
        Assert.Equal("wood { {1}", label.Content);
    }

    [Fact]
    public void The_scene_clicks_a_name_types_a_family_and_gets_its_icons() => Assert.Contains("You clicked Marrow Fenn", PlaySample("texts"));

    [Fact]
    public void A_look_from_xml_hides_an_element_and_brings_it_back()
    {
        var xml = new XmlDocument();
        xml.LoadXml("""<text sz="100,40" st="body"><st n="off" show="f"/><st n="a, b" st="number"/></text>""");
        var label = Box("label", Root, x: 30).SceneObject.Add<Text>();
        var status = label.SceneObject.Add<ZVUIStatusText>();
        status.ParseStatus(xml.DocumentElement!, [.. xml.DocumentElement!.Cast<XmlNode>()]);

        status.SetStatus("off");
        Assert.True(ZVUISettings.IsParked(label.Transform.Position));
        status.SetStatus("b");
        Assert.Equal((30, 32, true), (label.RectTransform.AnchoredPosition.X, label.FontSize, label.Get<ZVUIGradient>()!.Enabled));
    }

    [Fact]
    public void The_emoji_field_drops_a_fourth_line()
    {
        var field = Box("field", Root).SceneObject.Add<EmojiInputField>();
        (field.Label, field.MultiLine, field.MaxLine) = (Box("label", field.Transform).SceneObject.Add<ZVUIImgText>(), true, 3);
        field.Text = "<u>a</u>\nb\nc\nd";
        Assert.Equal(("<u>a</u>\nb\nc", "<u>a</u>\nb\nc"), (field.Text, field.Label!.LaidOut));
    }

    [Fact]
    public void A_kit_label_replaces_an_emoji_that_its_atlas_lacks()
    {
        var label = Box("label", Root).SceneObject.Add<KitLabel>();
        label.Content = "👑🦀";
        Assert.Equal("👑😀", label.Content);
        Assert.NotNull(ZVUINew.Graphics_Grey);
    }
}
