/*
 * Makes a checkbox from the style that "st" names under "Checkbox/", with its click sound, and
 * lays it out in OnDecorate.
 */
using System.Xml;
using Client.UI.Framework.Xml;
using Engine.UI.Layout;

namespace Client.Tools.Xml.Controls;

sealed class XmlCheckBox : XmlBase
{
    string sound = "";

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        style = XmlUtil.ReadString(node, "st");
        // Needs style to be read first, as its name is the fallback sound.
        sound = ClickAttributes.ReadSound(node, "sound", style);
    }

    public override void OnGenerate(RectTransform parent) => GenerateByBounds("Checkbox/" + style, parent, "_check_box", sound);

    public override void OnDecorate()
    {
        base.OnDecorate();
        LayOut();
    }
}
