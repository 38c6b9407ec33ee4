/*
 * Lays out each child in turn, ends with the active one showing, then adds the tab group through
 * XmlTabs.
 */
using System.Xml;
using Client.UI.Framework;
using Client.UI.Widgets;
using Client.UI.Widgets.Tabs;
using Engine.UI.Layout;

using static Client.UI.Framework.Xml.XmlUtil;

namespace Client.Tools.Xml.Pages;

/// <summary>Shows one of its children at a time.</summary>
sealed class XmlTab : XmlTabs
{
    bool click;

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        click = ReadBool(node, "clk");
    }

    public override void OnGenerate(RectTransform parent)
    {
        base.OnGenerate(parent);
        if (!click) return;
        ZVUIUtils.SetClickable(rooter);
        ZVUIEvent.Bind(rooter.SceneObject);
    }

    public override void OnDecorate()
    {
        base.OnDecorate();

        // A layout places only active children, so each tab takes its turn.
        foreach (var tab in xmlChildren.Select(static child => child.name).Append(activeTab))
        {
            // With children a and b and a active, the turns are a, b, a, so the active one is left
            // showing.
            SetTabByActive(tab);
            LayOut();
        }
        AddGroup<ZVUITabGroup>();
    }

    public void SetTabByActive(string tab)
    {
        // A name that no child has hides them all; children that share a name show together.
        foreach (var child in xmlChildren) child.rooter.SceneObject.Active = child.name == tab;
    }
}
