using Client.Diagnostics;
using Client.Resources.Pools;
using Client.Script;
using Engine.Objects;

namespace Client.WorldMap.Cells;

/// <summary>A limited pool of scene objects by name, without regard to case. It hands out the object that came back last.</summary>
sealed class MapItemPool : ItemPool
{
    readonly Dictionary<string, string> m_up_to_lower_dic = [];
    int m_item_count = 10;
    bool m_can_remove = true;

    /// <summary>Starts anew with the parent's children as templates. item_count is the most idle objects of each name.</summary>
    public void Init(Transform? parent, int item_type_count, int item_count)
    {
        Restart(parent);
        m_item_count = item_count;
        m_item_dict.EnsureCapacity(item_type_count);
        for (var i = 0; parent != null && i < parent.ChildCount; i++)
        {
            AddTempItem(parent.Child(i));
            AddItem(parent.Child(i));
        }
    }

    /// <summary>Whether objects beyond the limit are destroyed.</summary>
    public void SetCanRemove(bool state) => m_can_remove = state;

    /// <summary>Forgets the objects and the template that were made from an asset.</summary>
    public void TransHasDestroyed(string obj_path) => Forget(Path.GetFileName(obj_path));

    /// <summary>Makes the pool forget each asset that this resource pool releases.</summary>
    public void PoolDeleteCallbackRegister(string pool_type) => ResMgr.AddDeleteCallback(pool_type, TransHasDestroyed);

    /// <summary>Makes the object the template of its name, unless there is one.</summary>
    public void AddTempItem(Transform tran)
    {
        var key = Lower(tran.Name);
        if (TemplateOf(key) == null) m_item_template_dict[key] = tran;
    }

    /// <summary>The last two arguments aren't used; they let scripts treat both pools alike.</summary>
    public void AddItem(Transform? tran, bool insert_from_head = false, int index = 0)
    {
        if (tran is null || ZVUtil.IsTransNull(tran) || IsIdle(tran)) return;
        ZVUtil.RemoveParamList(tran);
        var key = Lower(tran.Name);
        var list = ListOf(key);

        if (TemplateOf(key) == tran) tran.SceneObject.Active = false;
        else if (m_can_remove && list.Count >= m_item_count) tran.SceneObject.Destroy();
        else Put(list, tran, atFront: false);
    }

    public bool HasItem(string name) => (m_item_dict.TryGetValue(Lower(name), out var list) && EndsAlive(list))
        || TemplateOf(Lower(name)) != null;

    public Transform? GetItem(string name, bool active_all_children = true)
    {
        var key = Lower(name);
        if (!HasItem(name))
        {
            Debuger.LogError("[Error, GetItem !m_item_dict.ContainsKey:" + key);
            return null;
        }
        var list = ListOf(key);
        var item = list.FindLastIndex(IsFree) is >= 0 and var last ? Take(list, last) : CopyOf(TemplateOf(key) ?? list[^1]);
        MoveToRoot(item);
        Activate(item, active_all_children);
        ResetItem(item, name);
        return item;
    }

    string Lower(string name)
    {
        if (m_up_to_lower_dic.TryGetValue(name, out var lower)) return lower;
        lower = name.ToLowerInvariant();
        m_up_to_lower_dic[name] = lower;
        return lower;
    }
}
