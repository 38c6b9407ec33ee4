/*
 * Builds a button group in one of two ways, chosen by "st". With a style, the base class makes the
 * instance and each numbered button is bound as a status. Without one, a plain object gets a
 * ZVUIButtonGroup2, which OnDecorate sets up from the attributes. PostprocessAll is a later pass
 * over the whole tree and uses the itemStr stored there.
 */
using System.Xml;
using Client.UI.Framework;
using Client.UI.Widgets.Tabs;
using Engine.Objects;
using Engine.UI.Layout;

using static Client.UI.Framework.Xml.XmlUtil;

namespace Client.Tools.Xml.Controls;

/// <summary>A row of buttons whose looks are statuses. Without a style, its children are the buttons' templates.</summary>
sealed class XmlBtns2 : XmlButtonGroup
{
    string items = "", expand = "";
    bool dynamic;

    /// <summary>Makes the buttons of all static groups, inner groups first. Their statuses must be built first.</summary>
    public static void PostprocessAll(Transform root)
    {
        using var groups = PooledList<ZVUIButtonGroup2>.Rent();
        root.SceneObject.GetAllBelow(groups.Items, activeOnly: false);
        // Reversing puts inner groups first, which relies on GetAllBelow listing a parent before
        // what lies below it.
        foreach (var group in Enumerable.Reverse(groups.Items)) group.SetStaticItem(group.itemStr);
    }

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        items = ReadString(node, "items");
        expand = ReadString(node, "expand");
        dynamic = ReadBool(node, "dyn");
    }

    public override void OnGenerate(RectTransform parent)
    {
        if (style == "") GenerateByXML(parent);
        else GenerateByStyle<ZVUIButtonGroup2>(parent, static (group, button) => group.BindStatus(button));
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        // "items", "expand" and "dyn" count only here; a styled group ignores them.
        if (style == "")
        {
            var group = rooter.Get<ZVUIButtonGroup2>()!;
            if (expand is "h" or "v")
            {
                group.expand = true;
                group.dir = expand == "h" ? ZVUIButtonGroup2.Direction.Horizontal : ZVUIButtonGroup2.Direction.Vertical;
            }
            // A dynamic group's "items" is not carried over, so its itemStr stays as it was.
            if (!dynamic) group.itemStr = items;
        }
        ZVUIUtils.SetClickSound(sound, rooter);
    }

    void GenerateByXML(RectTransform parent) => GeneratePlain(parent, name + Ending).SceneObject.Add<ZVUIButtonGroup2>();
}
