using Client.UI.Framework;
using Engine.UI.Layout;

using Align = Client.UI.Widgets.Layout.ZVUILayout.Align;

namespace Client.Tools.Xml.Pages;

/// <summary>The base of the kinds that cover the screen: the window and its pages.</summary>
abstract class XmlWholePage : XmlBase
{
    public override void OnDecorate()
    {
        base.OnDecorate();
        Fix(Align.None, autoHeight: false).LayoutView(null);
    }

    protected void GenerateStretched(RectTransform parent, string objectName)
    {
        SetSize(GeneratePlain(parent, objectName), ZVUISettings.DesignSize);
        ZVUIUtils.SetAlign(rooter, HorizontalAlignMode.Stretch, VerticalAlignMode.Stretch, setPivot: false);
    }

    /// <summary>Puts the style's background below the page. Null if there is no such style.</summary>
    protected RectTransform? AddBackground()
    {
        var background = FindStyle("PageBackground/", rooter);
        background?.Name = style;
        return background;
    }
}
