/*
 * Builds a scrolling list from a root that serves as viewport and a panel that serves as content.
 * The base class reads direction, drag and mask softness in OnParse, calling ParseDir here.
 * OnDecorate lays out the root, lets SetUpView connect viewport, content and mask, and then passes
 * the list's own settings to the ZVUIListView.
 */
using System.Xml;
using Client.UI.Framework;
using Client.UI.Widgets.Lists;
using Engine.UI.Layout;

using static Client.UI.Framework.Xml.XmlUtil;
using Direction = Client.UI.Widgets.Lists.Scrolling.ZVUIScrollView.Direction;

namespace Client.Tools.Xml.Lists;

/// <summary>A long list that scrolls. Its children are the templates of its entries.</summary>
sealed class XmlListView : XmlScrolling
{
    RectVector padding;
    string items = "";
    bool autoShrinkWidth, autoShrinkHeight, autoScroll;
    int maxColumn;

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        items = ReadString(node, "items");
        padding = ParsePadding(ReadString(node, "padding"));
        maxColumn = ReadInt(node, "column");
        autoShrinkWidth = ReadBool(node, "auto_width");
        autoShrinkHeight = ReadBool(node, "auto_height");
        autoScroll = ReadBool(node, "auto_scroll");
    }

    public override void OnGenerate(RectTransform parent)
    {
        var top = Create(parent, "");
        Adopt(top, name + "_list_view", Create(top, XmlList.PanelName));
        SetUpPanel();
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        LayOut();
        ZVUIUtils.SetClickable(rooter);
        var list = rooter.SceneObject.Add<ZVUIListView>();
        SetUpView(list);
        list.padding = padding;
        list.MaxColumn = maxColumn;
        list.AutoScroll = autoScroll;
        list.AutoShrinkWidth = autoShrinkWidth;
        list.AutoShrinkHeight = autoShrinkHeight;
        // Both axes get the same value whatever the direction is: drag="b" makes forward false and
        // so reverts both.
        list.VerticalRevert = !forward;
        list.HorizontalRevert = !forward;
        list.SetEditorItems(items);
        // Comes last, when padding, columns, directions and preview items are all set.
        list.AlignTemplateItem();
    }

    /// <summary>
    /// Only "h" scrolls sideways. Every other text, including "b", "none" and an empty one, means
    /// vertical, so a list view has exactly one scrolling axis.
    /// </summary>
    protected override Direction ParseDir(string text) => text == "h" ? Direction.Horizontal : Direction.Vertical;

    /// <summary>Reads up to four numbers: top, left, bottom, right.</summary>
    static RectVector ParsePadding(string text)
    {
        // Missing sides become 0 and numbers after the fourth are ignored: the two numbers 8 and 4
        // give top 8, left 4, bottom 0 and right 0.
        var sides = ReadIntList(text) ?? [];
        return new RectVector(top: sides.ElementAtOrDefault(0), left: sides.ElementAtOrDefault(1), bottom: sides.ElementAtOrDefault(2),
            right: sides.ElementAtOrDefault(3));
    }
}
