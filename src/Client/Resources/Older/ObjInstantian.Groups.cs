using System.Numerics;
using Client.Common;
using Client.Common.Containers;
using Client.UI.Kit;
using Engine;
using Engine.Objects;

namespace Client.Resources.Older;

// Lists that mix several kinds of item. They are laid out one group of one kind at a time, each below the one before.
sealed partial class ObjInstantian
{
    /// <summary>A kind of item: the name of its objects, their size, and how many stand in a row.</summary>
    public readonly record struct Item(string m_name, int m_height, int m_width, int m_line_num);

    List<Item> m_item_list = [];

    // By the kind's index: its instances, and those handed out since the last first group.
    readonly Dictionary<int, List<Transform>> m_has_create_trans_dict = [];
    readonly Dictionary<int, List<Transform>> m_has_used_trans_dict = [];

    float m_insert_position_y;          // how far the centre of the last row lies below the root's origin
    float m_last_trans_height;

    /// <summary>Adopts the root's children as instances of the kinds whose names they have.</summary>
    public void Init(Transform parent, List<Item> item_list)
    {
        cur_parent = parent;
        m_item_list = item_list;
        for (var i = parent.ChildCount - 1; i >= 0; i--)
        {
            var child = parent.Child(i).SceneObject;
            var widget = child.Get<IKitWidget>() ?? child.Add<KitWidget>();
            for (var kind = item_list.Count - 1; kind >= 0; kind--)
            {
                if (item_list[kind].m_name != child.Name) continue;
                widget.Width = item_list[kind].m_width;
                widget.Height = item_list[kind].m_height;
                child.Transform.LocalPosition = Vector3.Zero;
                m_has_create_trans_dict.GetOrCreate(kind).Add(child.Transform);
                Util.SetActive(child, false);
            }
        }
    }

    /// <summary>Shows a group of one kind in centred rows, and puts its items into the list.</summary>
    /// <param name="is_first_line">Starts the list anew at the top: all earlier groups are hidden.</param>
    public void GopInstantiate(int need_num, ref List<Transform> need_list, int obj_index, bool is_first_line, int top_empty_gap)
    {
        if (obj_index >= m_item_list.Count)
        {
            ComplainOfKind();
            return;
        }
        if (is_first_line) HideAllGroups();
        need_list.Clear();
        if (!m_has_create_trans_dict.TryGetValue(obj_index, out var all))
        {
            ComplainOfKind();
            return;
        }
        var (name, height, width, inRow) = m_item_list[obj_index];
        inRow = Math.Max(1, inRow);
        var used = m_has_used_trans_dict.GetOrCreate(obj_index);
        for (var i = 0; i < need_num; i++)
        {
            if (used.Count == all.Count) all.Add(all[0].SceneObject.Copy(cur_parent).Transform);
            var item = all[used.Count];
            used.Add(item);

            var column = i % inRow;
            if (i == 0)
            {
                var groupTop = is_first_line ? 0 : m_insert_position_y + m_last_trans_height / 2 + height / 20f;
                m_insert_position_y = height / 2f + top_empty_gap + groupTop;
            }
            else if (column == 0) m_insert_position_y += height;
            Place(item, cur_parent, name, new Vector3(width * (column - (inRow - 1) / 2f), -m_insert_position_y, 0));
            m_last_trans_height = height;
            need_list.Add(item);
        }
        for (var i = used.Count; i < all.Count; i++)
        {
            all[i].SceneObject.Name = name;
            Util.SetActive(all[i], false);
        }
    }

    void HideAllGroups()
    {
        foreach (var used in m_has_used_trans_dict.Values) used.Clear();
        foreach (var all in m_has_create_trans_dict.Values)
            foreach (var item in all) Util.SetActive(item, false);
    }

    static void ComplainOfKind() => Log.Error("ui", "ERROR, NO THIS OBJECT");
}
