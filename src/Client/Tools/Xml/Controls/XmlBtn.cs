/*
 * Turns an XML node into a button in three steps that build on each other: OnParse reads the
 * attributes, OnGenerate makes the object that becomes rooter, and OnDecorate extends it, lays it
 * out and sets its display style. A styled button brings its own click handling, of which only
 * sound and feedback are adjusted, while an invisible one gets it from ClickAttributes.
 */
using System.Numerics;
using System.Xml;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Framework.Xml;
using Client.UI.Widgets;
using Engine.UI.Layout;
using Engine.UI.Meshes;

using static Client.UI.Framework.Xml.XmlUtil;

namespace Client.Tools.Xml.Controls;

/// <summary>A button of a style, or with st="" an invisible one around its children.</summary>
sealed class XmlBtn : XmlBase
{
    ClickAttributes _click = null!;
    string title = "", displayStyle = "", sound = "", extSrc = "", extDst = "";

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        // "st" may be empty but not missing, since the empty text is what asks for an invisible
        // button.
        if (!HasAttr(node, "st")) throw new FormatException("style 不能为空: " + name);
        _click = new ClickAttributes(node, "cs");
        style = ReadString(node, "st");
        title = ReadString(node, "txt");
        displayStyle = ReadString(node, "display", "normal");
        sound = ClickAttributes.ReadSound(node, "sound", style);
        extSrc = ReadString(node, "ext_src");
        extDst = ReadString(node, "ext_dst");
    }

    public override void OnGenerate(RectTransform parent)
    {
        if (style != "") Adopt(Instance(parent), name + "_btn");
        else
        {
            _click.MakeButton(GeneratePlain(parent, name + "_btn"), sound);
            _click.SetArea(rooter);
        }
        ZVUIUtils.SetLabel(rooter, title);
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        Extend(extSrc, extDst);
        LayOut();
        ZVUINew.SetDisplayStyle(rooter, displayStyle);
    }

    /// <summary>A missing style gives a plain image.</summary>
    RectTransform Instance(RectTransform parent)
    {
        // This return skips the sound, the usual size and the feedback.
        if (FindStyle("Button/", parent) is not { } instance) return Create<Image>(parent, "").RectTransform;
        ZVUIUtils.SetClickSound(sound, instance);
        // The instance's own bounds serve as the usual size, for when "sz" gives none.
        TakeUsualSize(ZVUIUtils.GetUIBounding(instance).Size.AsVector2());
        if (instance.Get<ZVUIButtonScale>() is { } feedback)
        {
            // One factor for all three axes, 0.85 unless "btn_scale" is given. A style without
            // ZVUIButtonScale ignores both this and "clk_color".
            feedback.tweenScaleRate = new Vector3(_click.btnScale);
            feedback.pressedColor = _click.clickColor;
        }
        return instance;
    }
}
