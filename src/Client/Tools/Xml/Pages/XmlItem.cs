/*
 * Builds a list entry's template as a plain box that can be a button and a panel.
 */
using System.Xml;
using Engine.UI.Layout;

using static Client.UI.Framework.Xml.XmlUtil;

namespace Client.Tools.Xml.Pages;

/// <summary>The template of a list's entries.</summary>
sealed class XmlItem : XmlBase
{
    ClickAttributes _click = null!;
    string sound = "";
    bool isPanel;

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        _click = new ClickAttributes(node, "c");
        // For an item, "st" names the click sound and not a style.
        sound = ReadString(node, "st");
        isPanel = ReadBool(node, "single_panel");
    }

    public override void OnGenerate(RectTransform parent)
    {
        // XmlListSel finds the item around a marker by the ending "_item", so changing it here
        // would leave markers in their items.
        GeneratePlain(parent, name + "_item");
        if (_click.click) _click.MakeButton(rooter, sound);
        if (isPanel) SetUpPanel();
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        LayOut();
    }
}
