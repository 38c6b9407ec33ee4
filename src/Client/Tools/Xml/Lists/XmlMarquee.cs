/*
 * Builds a ticker from a masked root and an inner panel of the same size. OnParse reads timing and
 * items, OnGenerate creates the two objects, and OnDecorate sizes and masks them before a
 * ZVUIMarquee receives the panel and the settings.
 */
using System.Numerics;
using System.Xml;
using Client.UI.Framework;
using Client.UI.Widgets.Lists;
using Engine.UI.Layout;
using Engine.UI.Meshes;

using static Client.UI.Framework.Xml.XmlUtil;

namespace Client.Tools.Xml.Lists;

/// <summary>A ticker. Its children are the templates of what crosses it.</summary>
sealed class XmlMarquee : XmlBase
{
    string items = "", itemParam = "";
    float interval;
    int loop;

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        interval = ReadFloat(node, "interval");
        loop = ReadInt(node, "loop");
        items = ReadString(node, "items");
        itemParam = ReadString(node, "item_param");
    }

    public override void OnGenerate(RectTransform parent)
    {
        var top = Create(parent, "");
        Adopt(top, name + "_marquee", Create(top, "panel"));
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        ZVUIUtils.SetSize(header, size);
        LayOut();
        // The mask's edge softness is 4 on both axes.
        rooter.SceneObject.Add<RectMask>().Softness = new Vector2(4);
        var marquee = rooter.SceneObject.Add<ZVUIMarquee>();
        marquee.objectPanel = header;
        marquee.SetEditorItems(interval, loop, items, itemParam);
        // Done after LayOut, so that whatever position layout gave the templates is replaced and
        // each one starts at its anchor.
        foreach (var child in xmlChildren) child.rooter.AnchoredPosition = Vector2.Zero;
    }
}
