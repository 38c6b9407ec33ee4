/*
 * Builds the foot of a page, starting at the bottom edge with no height and growing to fit its
 * content in OnDecorate. XmlBody reads the resulting height.
 */
using System.Numerics;
using System.Xml;
using Client.UI.Framework;
using Engine.UI.Layout;

using Align = Client.UI.Widgets.Layout.ZVUILayout.Align;

namespace Client.Tools.Xml.Pages;

/// <summary>The bottom of a page, as high as its content.</summary>
sealed class XmlFoot : XmlBase
{
    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        name = "foot";
    }

    public override void OnGenerate(RectTransform parent)
    {
        SetSize(GeneratePlain(parent, name), ZVUISettings.DesignSize with { Y = 0 });
        // The cast comes before the division, so the half is a whole number: a design height of
        // 1081 gives -540.
        rooter.AnchoredPosition = new Vector2(0, -(int)ZVUISettings.DesignSize.Y / 2);
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        Fix(Align.BottomCenter, autoHeight: true).LayoutView(null);
    }
}
