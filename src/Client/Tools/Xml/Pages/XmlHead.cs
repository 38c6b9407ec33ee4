/*
 * Builds the head of a page at full design width with a height of 0, which OnDecorate then
 * replaces with the content's height. XmlBody subtracts that height from its own.
 */
using System.Xml;
using Client.UI.Framework;
using Engine.UI.Layout;

using Align = Client.UI.Widgets.Layout.ZVUILayout.Align;

namespace Client.Tools.Xml.Pages;

/// <summary>The top of a page, as high as its content.</summary>
sealed class XmlHead : XmlBase
{
    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        name = "head";
    }

    public override void OnGenerate(RectTransform parent) => SetSize(GeneratePlain(parent, name), ZVUISettings.DesignSize with { Y = 0 });

    public override void OnDecorate()
    {
        base.OnDecorate();
        Fix(Align.TopCenter, autoHeight: true).LayoutView(null);
    }
}
