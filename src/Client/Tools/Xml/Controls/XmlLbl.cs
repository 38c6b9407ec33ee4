/*
 * Turns a text element into a ZVUIImgText, optionally clickable, rotated or self-sizing. OnParse
 * fills the fields, OnGenerate creates the label from them and corrects its height, and OnDecorate
 * decides which axes may grow before laying it out. SetStyle and CheckHeight are static because
 * XmlInput applies them to its own label too. Unknown style names don't stop the build; they are
 * collected in a list of mistakes.
 */
using System.Numerics;
using System.Xml;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Framework.Statuses;
using Client.UI.Framework.Styles;
using Client.UI.Widgets.Texts;
using Engine;
using Engine.UI.Layout;
using Engine.UI.Texts;

using static Client.UI.Framework.Xml.XmlUtil;

namespace Client.Tools.Xml.Controls;

/// <summary>A text. On an axis without a size, it grows with its wording.</summary>
sealed class XmlLbl : XmlBase
{
    ClickAttributes _click = null!;
    ZVUIImgText _label = null!;
    Vector2 pivot;
    TextAnchor textAnchor;
    string fontStyle = "", text = "", overflow = "", displayStyle = "", sound = "";
    float angle;
    bool enableEmoji, richText, multiLine;

    /// <summary>Applies a style of font.xml. The font is named too, because a template can refer to it in no other way.</summary>
    public static void SetStyle(ZVUIImgText label, string style, List<string> mistakes)
    {
        label.fontName = (ZVUIFontStyleMgr.SetFontInfo(label, style) ?? ZVUIFontStyleMgr.Unstyled).fontName;
        CheckStyle(style, mistakes);
    }

    static void CheckStyle(string style, List<string> mistakes)
    {
        if (style != "" && ZVUIFontStyleMgr.GetFontInfo(style) == null)
            mistakes.Add($"there is no text style \"{style}\" in fonts/font.xml");
    }

    /// <summary>A label that cuts its text would show nothing if it were lower than one line, so such a height is raised.</summary>
    public static float CheckHeight(Text label, float height)
    {
        // Overflowing or best-fit text has no minimum, so its height comes back unchanged. For
        // clipped text with a minimum of 24, a height of 20 is logged as an error and returned as
        // 24.
        var least = label.VerticalOverflow || label.BestFit ? height : ZVUINew.CalculateMinTextHeight(label);
        if (height < least)
            Log.Error("ui", FormattableString.Invariant($"警告: {ZVUIUtils.GetTransPath(label.Transform)}的高度不正确，将从 {height} 调整为 {least}"));
        return Math.Max(height, least);
    }

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        _click = new ClickAttributes(node, "s");
        pivot = ReadPivot(node, "pt", new Vector2(0.5f));
        fontStyle = ReadString(node, "st");
        text = ReadString(node, "txt");
        overflow = ReadString(node, "of");
        angle = ReadFloat(node, "angle");
        // The pivot is an input to the anchor, so it has to be read first.
        textAnchor = ReadTextAnchor(node, pivot, "am", TextAnchor.MiddleLeft);
        displayStyle = ReadString(node, "display", "normal");
        sound = ReadString(node, "sound");
        enableEmoji = ReadBool(node, "emoji");
        richText = ReadBool(node, "rich");
        multiLine = ReadBool(node, "ml");
    }

    public override void OnGenerate(RectTransform parent)
    {
        _label = Create<ZVUIImgText>(parent, name + (_click.click ? "_btn" : "_lb"));
        var rect = _label.RectTransform;
        SetStyle(_label, fontStyle, Mistakes);
        rect.Pivot = pivot;
        rect.LocalEuler = new Vector3(0, 0, angle);
        _label.Content = text;
        _label.Anchor = textAnchor;
        _label.RaycastTarget = _click.click;
        // Emoji need rich text here, so enabling them switches it on even if "rich" is false.
        _label.RichText = richText || enableEmoji;
        _label.EnableEmoji = enableEmoji;
        _label.multiLine = multiLine;
        SetOverFlow(_label, overflow);
        // CheckHeight measures with the label's current font and overflow, so style and overflow
        // are set earlier. A zero or negative height skips the check.
        if (size.Y > 0) TakeHeight(CheckHeight(_label, size.Y));
        Adopt(rect, rect.Name);
        if (!_click.click) return;
        _click.MakeButton(rect, sound);
        _click.SetArea(rect);
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        Layout.autoWidth = false;
        Layout.autoHeight = false;
        // A negative size marks an axis that grows. The |= keeps an overflow that "of" has already
        // switched on, and either axis is enough to add ZVUITextAutoSize, while the layout's own
        // automatic sizing stays off.
        _label.HorizontalOverflow |= size.X < 0;
        _label.VerticalOverflow |= size.Y < 0;
        if (_label.HorizontalOverflow || _label.VerticalOverflow) rooter.SceneObject.Add<ZVUITextAutoSize>().Init();
        LayOut();
        ZVUINew.SetDisplayStyle(rooter, displayStyle);
    }

    public override void AddStatus(XmlNode node, bool isDefault)
    {
        base.AddStatus(node, isDefault);
        // An unknown style in a non-default status is recorded as a mistake, and an empty one is
        // accepted.
        if (!isDefault) CheckStyle(ReadString(node, "st"), Mistakes);
    }

    protected override ZVUIStatusTrans GetStatus() => rooter.SceneObject.Add<ZVUIStatusText>();
}
