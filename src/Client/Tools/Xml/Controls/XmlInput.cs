/*
 * Builds a text input from its XML element in three steps that must run in order: OnParse copies
 * the attributes into fields, OnGenerate creates the field object, and OnDecorate applies the
 * border as padding and configures the input. SetupInput passes the label to SetupLabel first,
 * then settles line mode, content type, limits and text. The label's size and position derive from
 * the element's size, border and pivot.
 */
using System.Numerics;
using System.Xml;
using Client.UI.Framework.Xml;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Texts;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

using static Client.UI.Framework.Xml.XmlUtil;

namespace Client.Tools.Xml.Controls;

/// <summary>
/// An input field. A desktop has one keyboard and corrects nothing, so "type" and input_type="auto_correct" have no effect.
/// </summary>
sealed class XmlInput : XmlBase
{
    /// <summary>How far below its field's top a text begins that grows downwards.</summary>
    const float TopGap = 10;

    Border border = null!;
    Vector2 pivot;
    InputLineType lineType;
    string inputType = "", validation = "", overflow = "", txt = "", labelStyle = "", horizontalAligment = "";
    int characterLimit, maxLine;

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        style = ReadString(node, "st");
        border = ReadRectOffset(node, "border", new Border())!;
        pivot = ReadPivot(node, "pivot", new Vector2(0.5f));
        inputType = ReadString(node, "input_type");
        validation = ReadString(node, "valid");
        lineType = ParseInputLineType(node, "key", InputLineType.SingleLine);
        overflow = ReadString(node, "txt_of");
        txt = ReadString(node, "txt");
        labelStyle = ReadString(node, "label_style");
        horizontalAligment = ReadString(node, "txt_am", "l");
        characterLimit = ReadInt(node, "limit");
        maxLine = ReadInt(node, "max_line");
    }

    public override void OnGenerate(RectTransform parent)
    {
        // Without a matching style, the field is a bare Image with an InputField on it.
        var field = FindStyle("Input/", parent);
        field ??= (RectTransform)Create<Image>(parent, "").SceneObject.Add<InputField>().Transform;
        Adopt(field, name + "_input");
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        Layout.padding = border;
        if (rooter.Get<InputField>() is { } input) SetupInput(input);
        LayOut();
    }

    /// <summary>
    /// The two attributes combine as flags, so "pw" with "int" gives Password | Integer, while an
    /// unknown word adds only Standard.
    /// </summary>
    static ContentType ParseContentType(string inputType, string validation) =>
        (inputType == "pw" ? ContentType.Password : ContentType.Standard) | validation switch
        {
            "float" => ContentType.Decimal,
            "int" => ContentType.Integer,
            "both" => ContentType.Alphanumeric,
            _ => ContentType.Standard,
        };

    void SetupInput(InputField input)
    {
        if (input.Label is ZVUIImgText label)
        {
            SetupLabel(label);
            // A label that wraps can't stay single-line, so SingleLine becomes MultiLineNewline.
            // This has to precede the next two assignments, which derive from lineType.
            if (!label.HorizontalOverflow && lineType == InputLineType.SingleLine) lineType = InputLineType.MultiLineNewline;
        }
        input.MultiLine = lineType != InputLineType.SingleLine;
        input.EnterSubmits = lineType == InputLineType.MultiLineSubmit;
        input.ContentType = ParseContentType(inputType, validation);
        input.CharacterLimit = characterLimit;
        input.Text = txt;
        // A limit of 1 or less adds nothing. Above that, an EmojiInputField takes the limit
        // itself, and any other field gets a ZVUIInputMaxLine for it.
        if (maxLine <= 1) return;
        if (rooter.Get<EmojiInputField>() is { } emoji) emoji.MaxLine = maxLine;
        else rooter.SceneObject.Add<ZVUIInputMaxLine>().MaxLine = maxLine;
    }

    void SetupLabel(ZVUIImgText label)
    {
        var rect = label.RectTransform;
        SetSize(rect, new Vector2(size.X - border.Size.X, XmlLbl.CheckHeight(label, size.Y - border.Size.Y)));
        SetOverFlow(label, overflow);
        // Shifts the position along with the pivot so that the rectangle stays in place: at width
        // 180, going from pivot X 0.5 to 0 moves it by -90.
        rect.AnchoredPosition += (pivot - rect.Pivot) * rect.Rect.Size;
        rect.Pivot = pivot;
        // Text that wraps and has open height hangs from its top edge. A size.Y of 60 gives Y = 30
        // - 10 = 20, which replaces the shifted Y from above.
        if (!label.HorizontalOverflow && label.VerticalOverflow)
        {
            rooter.Pivot = rooter.Pivot with { Y = 1 };
            rect.Pivot = pivot with { Y = 1 };
            rect.AnchoredPosition = rect.AnchoredPosition with { Y = size.Y / 2 - TopGap };
        }
        if (pivot.X == 0) rect.AnchoredPosition = rect.AnchoredPosition with { X = -size.X / 2 };
        label.Anchor = ReadTextAnchor(horizontalAligment, pivot, TextAnchor.MiddleCenter);
        XmlLbl.SetStyle(label, labelStyle, Mistakes);
    }
}
