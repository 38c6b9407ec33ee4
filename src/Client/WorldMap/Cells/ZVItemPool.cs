using Client.Script;
using Engine;
using Engine.Objects;

namespace Client.WorldMap.Cells;

/// <summary>
/// An unlimited pool of scene objects by name. The first object of a name becomes its template. It hands out the object that needs the
/// least work: the one that last stood at the same index, or else one that is still active.
/// </summary>
sealed class ZVItemPool : ItemPool
{
    /// <summary>The index of objects that belong to no place.</summary>
    internal const int NoIndex = 100000;

    /// <summary>Starts anew with the parent's children.</summary>
    public void Init(Transform? parent)
    {
        Restart(parent);
        for (var i = 0; parent != null && i < parent.ChildCount; i++) AddItem(parent.Child(i));
    }

    public void AddItem(Transform? tran, bool insert_from_head = false, int index = NoIndex)
    {
        if (tran == null) return;
        m_item_index_dict[index] = tran;
        ZVUtil.RemoveParamList(tran);
        var list = ListOf(tran.Name);

        if (TemplateOf(tran.Name) is not { } template) m_item_template_dict[tran.Name] = tran;
        else if (template == tran) tran.SceneObject.Active = false;
        else Put(list, tran, insert_from_head);
    }

    public bool HasItem(string name) => m_item_dict.TryGetValue(name, out var list) && (EndsAlive(list) || TemplateOf(name) != null);

    public Transform? GetItem(string name, int index = 0, bool active_all_children = true)
    {
        if (!HasItem(name))
        {
            Log.Error("map", "[Error, GetItem !m_item_dict.ContainsKey:" + name);
            return null;
        }
        var list = m_item_dict[name];
        var item = Pick(list, index) is >= 0 and var at ? Take(list, at) : CopyOf(TemplateOf(name) ?? list[^1]);
        MoveToRoot(item);
        ResetItem(item, name);
        Activate(item, active_all_children);
        return item;
    }

    /// <summary>Returns -1 if no object is free.</summary>
    int Pick(List<Transform> list, int index)
    {
        if (m_item_index_dict.TryGetValue(index, out var known) && IsIdle(known) && IsFree(known)
            && list.LastIndexOf(known) is >= 0 and var at) return at;
        var active = list.FindIndex(static item => item != null && item.SceneObject.Active && IsFree(item));
        return active >= 0 ? active : list.FindLastIndex(IsFree);
    }
}
