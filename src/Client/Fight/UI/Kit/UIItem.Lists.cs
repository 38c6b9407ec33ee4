using System.Numerics;
using Engine.Objects;
using Engine.UI.Layout;

namespace ZorvGame;

/// <summary>Lists whose items are the children of one object, named "0", "1" and so on.</summary>
partial class UIItem
{
    public static Transform? GetItem(Transform? parent, int index) => GetChild(parent, index.ToIntString());

    public static SceneObject? CreateItem(Transform? parent, SceneObject? template, int index) =>
        CreateItem(parent, template, index.ToIntString());

    /// <summary>Shows the child of this name, after copying the template if there is none.</summary>
    public static SceneObject? CreateItem(Transform? parent, SceneObject? template, string name)
    {
        var item = GetBtn(parent, name);
        if (item == null && parent != null && template != null)
        {
            item = template.Copy();
            item.Name = name;
            item.Transform.SetParent(parent);
        }
        item?.SetActiveNew(true);
        return item;
    }

    /// <summary>Returns the child, or else a copy of the template below the parent.</summary>
    public static SceneObject? GetOrInstantChild(Transform? parent, string path, SceneObject? template)
    {
        if (GetBtn(parent, path) is { } found) return found;
        if (parent == null || template == null) return null;
        var copy = template.Copy(parent);
        copy.Transform.LocalRotation = Quaternion.Identity;
        copy.SetActiveNew(true);
        return copy;
    }

    public static void InitList(Transform? parent) => ClearList(parent);

    /// <summary>Hides all items.</summary>
    public static void ClearList(Transform? parent)
    {
        for (var i = 0; parent != null && i < parent.ChildCount; i++) parent.Child(i).SetActiveNew(false);
    }

    public static void DestoryList(Transform? parent)
    {
        for (var i = 0; parent != null && i < parent.ChildCount; i++) parent.Child(i).SceneObject.Destroy();
    }

    /// <summary>The number in the "parameter" of the item's listener, or 0.</summary>
    public static int GetIndex(SceneObject? item) => item == null ? 0 : CellText.ToInt(UIEventListener.Get(item).parameter?.ToString());

    /// <summary>Lines up the visible items, which should be of one size. Center and VCenter also move the parent.</summary>
    public static void SetItemAlign(eItemAlignType type, Transform? parent)
    {
        if (parent == null) return;
        var isColumn = type is eItemAlignType.Top or eItemAlignType.VCenter;
        var placed = 0;
        var lastOffset = 0f;
        for (var i = 0; i < parent.ChildCount; i++)
        {
            if (GetItem(parent, i) is not RectTransform item || item.LocalScale == Vector3.Zero) continue;
            lastOffset = (isColumn ? item.Rect.Height : item.Rect.Width) * placed;
            placed++;
            item.LocalPosition = isColumn ? new Vector3(item.LocalPosition.X, -lastOffset, 0) : new Vector3(lastOffset, 0, 0);
        }
        if (type == eItemAlignType.VCenter) parent.LocalPosition = new Vector3(parent.LocalPosition.X, lastOffset / 2, 0);
        if (type == eItemAlignType.Center) parent.LocalPosition = new Vector3(-lastOffset / 2, parent.LocalPosition.Y, 0);
    }
}
