/*
 * Builds a container in a fixed order: the plain root, then the optional style inside it, then the
 * panel and the button. OnDecorate lays it out and applies the display style.
 */
using System.Xml;
using Client.UI.Facade;
using Client.UI.Framework;
using Engine.UI.Layout;

using static Client.UI.Framework.Xml.XmlUtil;

namespace Client.Tools.Xml.Pages;

/// <summary>The general container. It may have a style behind its children, and be a button or a layer of its own.</summary>
sealed class XmlDiv : XmlBase
{
    ClickAttributes _click = null!;
    string displayStyle = "", sound = "";
    bool isPanel;

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        _click = new ClickAttributes(node, "");
        style = ReadString(node, "st");
        displayStyle = ReadString(node, "display", "normal");
        // The style is an input to the sound, so it must be read before this.
        sound = ClickAttributes.ReadSound(node, "sound", style);
        isPanel = ReadPanel(node);
        // A clickable div whose depth is -1 gets depth 0, and any other depth stays.
        if (_click.click && depth == -1) depth = 0;
    }

    public override void OnGenerate(RectTransform parent)
    {
        GeneratePlain(parent, name + "_root");
        if (FindStyle("View/", rooter) is { } view)
        {
            // The style's object is renamed to the style name, and the click sound is set only
            // when a style was found.
            view.Name = style;
            ZVUIUtils.SetClickSound(sound, rooter);
        }
        if (isPanel) SetUpPanel();
        // The sound argument is empty because SetClickSound above handles the sound.
        if (_click.click) _click.MakeButton(rooter, sound: "");
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        LayOut();
        ZVUINew.SetDisplayStyle(rooter, displayStyle);
    }
}
