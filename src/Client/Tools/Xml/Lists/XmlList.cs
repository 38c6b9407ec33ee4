/*
 * Builds a list from two nested objects: a root and a panel that holds the entries. OnGenerate
 * creates both, and OnDecorate lays out the panel, then the root, and finally hands the panel and
 * the preview items to a ZVUIList.
 */
using System.Xml;
using Client.UI.Framework;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Lists;
using Engine.UI.Layout;

using static Client.UI.Framework.Xml.XmlUtil;
using Align = Client.UI.Widgets.Layout.ZVUILayout.Align;

namespace Client.Tools.Xml.Lists;

/// <summary>A short list that doesn't scroll. Its children are the templates of its entries.</summary>
sealed class XmlList : XmlBase
{
    /// <summary>
    /// XmlListView, XmlGrid and XmlScrollView use this name as well, and the grid and scroll view
    /// styles must contain a part called so.
    /// </summary>
    public const string PanelName = "objects_panel";

    string items = "";
    bool autoShrinkWidth;

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        items = ReadString(node, "items");
        autoShrinkWidth = ReadBool(node, "auto_width");
    }

    public override void OnGenerate(RectTransform parent)
    {
        var top = Create(parent, "");
        Adopt(top, name + "_list", Create(top, PanelName));
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        // Shrinking applies only to a list with a width of its own; an automatic width switches it
        // off.
        autoShrinkWidth &= !HasAutoWidth;
        var panel = BindComponent<ZVUILayout>(header)!;
        panel.align = Align.CenterCenter;
        panel.autoWidth = HasAutoWidth;
        panel.autoHeight = true;
        ZVUIUtils.SetSize(header, size);
        // The panel is laid out before the root, so its size is settled when the root's automatic
        // height is worked out.
        panel.LayoutView(null);

        Layout.autoWidth = HasAutoWidth || autoShrinkWidth;
        Layout.autoHeight = true;
        LayOut();

        var list = rooter.SceneObject.Add<ZVUIList>();
        list.objectPanel = header;
        list.autoShrinkWidth = autoShrinkWidth;
        // Keeps the declared width, since shrinking can make the root's width differ from it.
        list.originWidth = size.X;
        list.SetEditorItems(items);
    }
}
