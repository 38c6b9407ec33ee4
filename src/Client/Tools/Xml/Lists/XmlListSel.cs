using System.Numerics;
using System.Xml;
using Client.Common;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Widgets.Lists;
using Engine.Objects;
using Engine.UI.Layout;

using static Client.UI.Framework.Xml.XmlUtil;

namespace Client.Tools.Xml.Lists;

/// <summary>A list view's selection marker. It is written inside an item, at the place where it shows in the selected entry.</summary>
sealed class XmlListSel : XmlBase
{
    const string ItemEnding = "_item", PoolName = "_sel_pool";

    bool isPanel;
    int siblingIndex;

    /// <summary>Takes each marker out of its item, and tells it where it stood.</summary>
    public static void PostProcessAll(Transform root)
    {
        foreach (var selection in new Each<ZVUIListSelection>(root, Reach.All))
        {
            var marker = selection.Transform;
            var item = ZVUINew.FindParentTransByEndName(marker, ItemEnding, include_unactive: true);
            if (item?.Parent?.Parent is not RectTransform list) continue;
            var pool = list.Find(PoolName);
            if (pool is null)
            {
                pool = Create(list, PoolName);
                pool.LocalPosition = new Vector3(-2500, -2500, 0);
            }
            selection.itemName = item.Name;
            selection.path = marker.Parent == item ? null : ZVUIUtils.GetRelativePath(item, marker.Parent);
            marker.SetParent(pool, keepWorld: false);
            marker.LocalPosition = Vector3.Zero;
            list.Get<ZVUIListView>()?.AlignTemplateItem();

            // Aligning lends the marker to its item. Saved there, it would be copied into every entry.
            list.Get<ZVUIListView>()?.HideSelection();
        }
    }

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        isPanel = ReadBool(node, "single_panel");
        siblingIndex = ReadInt(node, "sort", -1);
    }

    public override void OnGenerate(RectTransform parent)
    {
        GeneratePlain(parent, "_sel");
        if (isPanel) SetUpPanel();
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        Layout.autoWidth = false;
        Layout.autoHeight = false;
        LayOut();
        rooter.SceneObject.Add<ZVUIListSelection>().siblingIndex = siblingIndex;
    }
}
