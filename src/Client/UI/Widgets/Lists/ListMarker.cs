using System.Numerics;
using Client.UI.Framework;
using Engine.Objects;

namespace Client.UI.Widgets.Lists;

/// <summary>
/// A list view's selection and the one object that marks it. The marker is a child of the selected entry's instance. While that entry has
/// none, the marker waits out of sight under the list's child "_sel_pool".
/// </summary>
sealed class ListMarker(ZVUIListView list)
{
    Transform? _selectionPoolTrans;

    /// <summary>-1 if nothing is selected.</summary>
    public int Index { get; set; } = -1;

    /// <summary>The entry that carries the marker now.</summary>
    public ZVUIListViewItem? Target { get; private set; }

    /// <summary>Null for a list without a marker.</summary>
    public Transform? Selector { get; private set; }

    public void InitSelectionItem()
    {
        if (list.Transform.Find("_sel_pool") is not { } pool) return;
        _selectionPoolTrans = pool;
        if (list.selection != null) Selector = list.selection.Transform;
        else if (pool.ChildCount > 0)
        {
            Selector = pool.Child(0);
            list.selection = Selector.Get<ZVUIListSelection>();
        }
        Park();
    }

    public void SelectItem(ZVUIListViewItem item)
    {
        if (item == Target || item.trans == null) return;
        Target = item;
        var parent = string.IsNullOrEmpty(list.selection?.path) ? item.trans : item.trans.Find(list.selection.path);
        if (Selector == null || parent == null) return;
        Selector.SetParent(parent, keepWorld: false);
        Selector.SiblingIndex = list.selection?.siblingIndex is >= 0 and var index ? index : parent.ChildCount;
        Selector.LocalPosition = Vector3.Zero;
        Selector.LocalScale = Vector3.One;
    }

    public void Clear()
    {
        Index = -1;
        Park();
    }

    /// <summary>Takes the marker off its row, and keeps the selection.</summary>
    public void Park()
    {
        Target = null;
        if (Selector == null) return;
        Selector.SetParent(_selectionPoolTrans, keepWorld: false);
        ZVUIPool.MoveAway(Selector);
    }

    public void OnInstanceGained(ZVUIListViewItem item, int index)
    {
        if (index == Index) SelectItem(item);
    }

    public void OnInstanceLost(ZVUIListViewItem item)
    {
        if (item == Target) Park();
    }
}
