/*
 * Holds what tab elements share: parsing reads the active tab, decorating settles its default and
 * names the children's objects, and AddGroup then hands the result to a group.
 */
using System.Xml;
using Client.UI.Widgets.Tabs;
using Engine.UI.Layout;

using static Client.UI.Framework.Xml.XmlUtil;

namespace Client.Tools.Xml.Pages;

/// <summary>The base of the two kinds whose children are tabs.</summary>
abstract class XmlTabs : XmlBase
{
    public const string TabEnding = "_tab_status";

    protected string activeTab = "";

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        activeTab = ReadString(node, "active_tab");
    }

    public override void OnGenerate(RectTransform parent) => GeneratePlain(parent, name + "_tab_group");

    public override void OnDecorate()
    {
        base.OnDecorate();
        if (activeTab == "" && xmlChildren is [var first, ..]) activeTab = first.name;
        // Only the object is renamed; child.name stays as it was and can still be compared with
        // activeTab.
        foreach (var child in xmlChildren) child.rooter.Name = child.name + TabEnding;
    }

    /// <summary>
    /// Call it after this class's OnDecorate, which may still fill activeTab.
    /// </summary>
    protected T AddGroup<T>() where T : ZVUITabGroup, new()
    {
        var group = rooter.SceneObject.Add<T>();
        group.AddAllChildAsTab();
        group.editorActiveTabName = activeTab;
        return group;
    }
}
