using System.Numerics;
using Client.Common;
using Client.UI.Framework;
using Engine.Objects;

namespace Client.Resources.Older;

/// <summary>
/// The items of one list in an older window. They are copied from one template, handed out, taken back and reused; free ones are
/// inactive. Positions are local to the list's root. Main thread only.
/// </summary>
sealed partial class ObjInstantian
{
    const string Shadow = "shadow_trans";

    Transform cur_parent = null!;
    SceneObject instantiate_obj = null!;
    float create_item_height, create_item_weight;          // the grid's row and column pitch
    int create_item_line_num;                              // items in a row
    string create_item_name = "";

    // Two parallel lists: every instance, and whether it is handed out.
    readonly List<Transform> create_item_list = [];
    readonly List<bool> item_in_use_list = [];

    /// <summary>Uses the given template. If that is a child of the root, it is moved out, so that the root holds only items.</summary>
    public void Init(Transform parent, SceneObject instantiate, float height, float weight, int line_num)
    {
        cur_parent = parent;
        instantiate_obj = instantiate;
        create_item_name = instantiate.Name;
        create_item_height = height;
        create_item_weight = weight;
        create_item_line_num = line_num;
        if (instantiate.Transform.Parent != parent) return;
        instantiate_obj = instantiate.Copy();
        instantiate.DestroyNow();
    }

    /// <summary>Adopts the root's children as free items. The first is the template, so there must be one.</summary>
    /// <param name="force_bouns">False takes height and width from the first child's bounds.</param>
    public void Init(Transform parent, float height, float weight, int line_num, bool force_bouns)
    {
        var first = parent.Child(0);
        var size = force_bouns ? new Vector3(weight, height, 0) : ZVUIUtils.GetUIBounding(first).Size;
        cur_parent = parent;
        instantiate_obj = first.SceneObject;
        create_item_name = first.Name;
        create_item_height = size.Y;
        create_item_weight = size.X;
        create_item_line_num = line_num;
        for (var i = 0; i < parent.ChildCount; i++)
        {
            create_item_list.Add(parent.Child(i));
            item_in_use_list.Add(false);
            Util.SetActive(parent.Child(i), false);
        }
    }

    public int GetItemCount() => create_item_list.Count;

    /// <summary>Hands out the first free item, or a new one, at the root's origin.</summary>
    public Transform AddItem()
    {
        var index = item_in_use_list.IndexOf(false);
        while (index >= 0 && DropIfDestroyed(index)) index = item_in_use_list.IndexOf(false);
        var item = Take(index >= 0 ? index : create_item_list.Count);
        Place(item, cur_parent, create_item_name, Vector3.Zero);
        return item;
    }

    public void ReturnItem(Transform return_trans, bool set_status)
    {
        Util.SetActive(return_trans, set_status);
        if (return_trans == null) return;
        if (return_trans.Parent != cur_parent) return_trans.SetParent(cur_parent);
        var index = create_item_list.IndexOf(return_trans);
        if (index < 0) return;
        item_in_use_list[index] = false;
        return_trans.SceneObject.Name = create_item_name;
    }

    public void ReturnAllItem() => FreeFrom(0);

    /// <summary>
    /// Shows exactly this many items and puts them into the list. With re_pos they form a grid, row by row from the top left.
    /// </summary>
    public void Instantiate(int need_num, ref List<Transform> need_list, bool re_pos)
    {
        need_list.Clear();
        for (var i = 0; i < need_num; i++)
        {
            while (i < create_item_list.Count && DropIfDestroyed(i)) { }
            var item = Take(i);
            var (row, column) = Math.DivRem(i, Math.Max(1, create_item_line_num));
            var place = new Vector3(column * create_item_weight, -(create_item_height / 2 + row * create_item_height), 0);
            Place(item, cur_parent, create_item_name, re_pos ? place : item.LocalPosition);
            if (item.Find(Shadow) is { } shadow) Util.SetActive(shadow, i != need_num - 1);
            need_list.Add(item);
        }
        FreeFrom(need_list.Count);
    }

    public List<Transform> Instantiate(int need_num, bool re_pos)
    {
        var items = new List<Transform>();
        Instantiate(need_num, ref items, re_pos);
        return items;
    }

    public void DeleteItem(Transform delete_trans)
    {
        var index = create_item_list.FindIndex(item => ReferenceEquals(item, delete_trans));
        if (index < 0) return;
        if (delete_trans != null) delete_trans.SceneObject.DestroyNow();
        Drop(index);
    }

    /// <summary>Destroys all items but the first, which becomes free.</summary>
    public void DestoryAllItem()
    {
        while (create_item_list.Count > 1) DeleteItem(create_item_list[1]);
        if (create_item_list.Count == 1) ReturnItem(create_item_list[0], false);
    }

    /// <summary>Destroys all items. One that serves as the template stays as a free item, or no new ones could be made.</summary>
    public void Clear()
    {
        for (var i = create_item_list.Count - 1; i >= 0; i--)
        {
            var item = create_item_list[i];
            if (item != null && item.SceneObject == instantiate_obj) ReturnItem(item, false);
            else DeleteItem(item!);
        }
    }

    /// <summary>Puts an object under a root, upright, unscaled, on the root's layer, and activates its whole tree.</summary>
    internal static void Place(Transform item, Transform root, string name, Vector3 position)
    {
        if (item.Parent != root) item.SetParent(root);
        item.SceneObject.Name = name;
        item.LocalPosition = position;
        item.LocalRotation = Quaternion.Identity;
        item.LocalScale = Vector3.One;
        Util.SetLayer(item.SceneObject, root.SceneObject.Layer);
        Util.SetActive(item, true);
    }

    /// <summary>Marks the item at this index as handed out. The index after the last makes a new one.</summary>
    Transform Take(int index)
    {
        if (index == create_item_list.Count)
        {
            create_item_list.Add(instantiate_obj.Copy(cur_parent).Transform);
            item_in_use_list.Add(true);
        }
        item_in_use_list[index] = true;
        return create_item_list[index];
    }

    void FreeFrom(int first)
    {
        for (var i = first; i < create_item_list.Count; i++)
        {
            if (DropIfDestroyed(i)) i--;
            else ReturnItem(create_item_list[i], false);
        }
    }

    /// <summary>Forgets an item that its owner has destroyed. The call of SetActive only logs the error for that.</summary>
    bool DropIfDestroyed(int index)
    {
        if (create_item_list[index] != null) return false;
        Util.SetActive(create_item_list[index], true);
        Drop(index);
        return true;
    }

    void Drop(int index)
    {
        create_item_list.RemoveAt(index);
        item_in_use_list.RemoveAt(index);
        if (instantiate_obj == null && create_item_list.Find(static item => item != null) is { } next) instantiate_obj = next.SceneObject;
    }
}
