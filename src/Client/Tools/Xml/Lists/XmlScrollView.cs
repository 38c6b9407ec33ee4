/*
 * Builds a scroll view from a fixed style that must supply both the content panel and the
 * ZVUIScrollView. OnDecorate sizes the window, lays out the content, and only then connects the
 * two through SetUpView and anchors the content.
 */
using Client.UI.Framework;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Lists.Scrolling;
using Engine.UI.Layout;

using Align = Client.UI.Widgets.Layout.ZVUILayout.Align;
using Direction = Client.UI.Widgets.Lists.Scrolling.ZVUIScrollView.Direction;

namespace Client.Tools.Xml.Lists;

/// <summary>A window onto children that are too large for it.</summary>
sealed class XmlScrollView : XmlScrolling
{
    public override void OnGenerate(RectTransform parent)
    {
        var instance = RequireStyle("View/ugui_scroll_view", parent);
        Adopt(instance, name + "_scroll_view", RequirePart(instance, XmlList.PanelName));
        SetUpPanel();
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        SetSize(rooter, size);
        LayOut();

        var content = BindComponent<ZVUILayout>(header)!;
        content.align = Align.None;
        // The content grows only along axes that scroll. With dir="h" its width is automatic and
        // its height stays at size.Y; with "none" it keeps the window's size.
        content.autoWidth = ScrollsSideways;
        content.autoHeight = ScrollsUpright;
        ZVUIUtils.SetSize(header, size);
        content.LayoutView(null);

        var view = rooter.Get<ZVUIScrollView>() ?? throw new FormatException("the style \"View/ugui_scroll_view\" has no ZVUIScrollView");
        SetUpView(view);
        // An axis that doesn't scroll is never reverted: dir="h" with drag="b" reverts only the
        // horizontal one.
        view.HorizontalRevert = !forward && ScrollsSideways;
        view.VerticalRevert = !forward && ScrollsUpright;

        // Without this the content would hang in the middle until a script refreshes the view.
        view.SetupContentAnchor(force: true);
    }

    /// <summary>
    /// The base class calls this while parsing. An empty or unknown text means vertical.
    /// </summary>
    protected override Direction ParseDir(string text) => text switch
    {
        "h" => Direction.Horizontal,
        "b" => Direction.Both,
        "none" => Direction.None,
        _ => Direction.Vertical,
    };
}
