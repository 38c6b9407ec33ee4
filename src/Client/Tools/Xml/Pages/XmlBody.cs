/*
 * Gives the body of a page the height that head and foot leave over. OnDecorate reads their
 * finished heights through the parent, which is why its priority puts it after them.
 */
using System.Numerics;
using System.Xml;
using Client.UI.Framework;
using Engine.UI.Layout;

using Align = Client.UI.Widgets.Layout.ZVUILayout.Align;

namespace Client.Tools.Xml.Pages;

/// <summary>Fills a page between its head and its foot, so it is decorated after them.</summary>
sealed class XmlBody : XmlBase
{
    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        name = "body";
        decoratePriority = 1;
    }

    public override void OnGenerate(RectTransform parent)
    {
        // This check is also what lets OnDecorate use xmlParent without testing it.
        if (xmlParent == null) throw new FormatException("a body needs a page around it");
        GeneratePlain(parent, name);
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        var head = xmlParent!.Find<XmlHead>()?.rooter.Rect.Height ?? 0;
        var foot = xmlParent.Find<XmlFoot>()?.rooter.Rect.Height ?? 0;
        // A missing head or foot counts as 0. With a head of 100 and a foot of 60, the body is 160
        // lower than the design height and its centre moves to (60 - 100) / 2 = -20.
        rooter.AnchoredPosition = new Vector2(0, (foot - head) / 2);
        SetSize(rooter, ZVUISettings.DesignSize - new Vector2(0, head + foot));
        Fix(Align.None, autoHeight: false).LayoutView(null);
    }
}
