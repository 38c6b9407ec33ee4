using System.Numerics;
using Client.Common.Containers;
using Client.Script;
using Client.UI.Framework.Motions;
using Engine.Objects;

namespace Client.WorldMap.Cells;

/// <summary>
/// The store behind both item pools: for each name a template and the idle objects. Objects that were destroyed elsewhere are skipped.
/// </summary>
abstract class ItemPool
{
    private protected readonly Dictionary<string, List<Transform>> m_item_dict = [];
    private protected readonly Dictionary<string, Transform> m_item_template_dict = [];

    /// <summary>The object that was added last under each index.</summary>
    private protected readonly Dictionary<int, Transform> m_item_index_dict = [];

    /// <summary>All objects of the lists, so that adding one needs no search.</summary>
    readonly HashSet<Transform> _idle = [];

    Transform? m_parent_trans;

    public Transform? GetParent() => m_parent_trans;

    /// <summary>False if this is the object that was added last under the index, and so still shows what it showed there.</summary>
    public bool JudgeItemNeedForceDrawCall(int index, Transform? trans) => !m_item_index_dict.TryGetValue(index, out var last)
        || !ReferenceEquals(last, trans);

    /// <summary>Hides all idle objects and templates. Adding an object doesn't hide it, in case it is handed out again at once.</summary>
    public void SetOtherDeactive() => ForAll(0, static (item, _) => item.SceneObject.Active = false);

    public void SetOtherPosition(Vector3 pos) => ForAll(pos, static (item, place) => item.Position = place);

    /// <summary>Destroys the idle objects. The templates stay.</summary>
    public void ClearAllItem()
    {
        foreach (var list in m_item_dict.Values)
        {
            while (list.Count > 0)
            {
                var item = Take(list, list.Count - 1);
                if (item != null) item.SceneObject.Destroy();
            }
        }
    }

    /// <summary>Forgets all objects without destroying them.</summary>
    private protected void Restart(Transform? parent)
    {
        m_item_dict.Clear();
        m_item_template_dict.Clear();
        _idle.Clear();
        m_parent_trans = parent;
    }

    private protected void Forget(string key)
    {
        if (m_item_dict.Remove(key, out var list)) _idle.ExceptWith(list);
        m_item_template_dict.Remove(key);
    }

    private protected List<Transform> ListOf(string key) => m_item_dict.GetOrCreate(key);

    /// <summary>Null if the name has no living template.</summary>
    private protected Transform? TemplateOf(string key) => m_item_template_dict.GetValueOrDefault(key).OrNull();

    private protected bool IsIdle(Transform item) => _idle.Contains(item);

    /// <summary>Whether an idle object can be handed out.</summary>
    private protected static bool IsFree(Transform item) => !ZVUtil.IsTransNull(item) && PooledObject.MayBeHandedOut(item);

    /// <summary>An object that is idle already stays where it is.</summary>
    private protected void Put(List<Transform> list, Transform item, bool atFront)
    {
        if (!_idle.Add(item)) return;
        PooledObject.EndMotions(item);
        list.Insert(atFront ? 0 : list.Count, item);
    }

    private protected Transform Take(List<Transform> list, int index)
    {
        var item = list[index];
        list.RemoveAt(index);
        _idle.Remove(item);
        return item;
    }

    /// <summary>Drops dead objects from the list's end, and tells whether a living one is left there.</summary>
    private protected bool EndsAlive(List<Transform> list)
    {
        while (list.Count > 0 && ZVUtil.IsTransNull(list[^1])) Take(list, list.Count - 1);
        return list.Count > 0;
    }

    private protected Transform CopyOf(Transform template) =>
        template.SceneObject.Copy(m_parent_trans.OrNull()).Transform;

    private protected void MoveToRoot(Transform item)
    {
        if (m_parent_trans != null) item.SetParent(m_parent_trans);
    }

    private protected static void ResetItem(Transform item, string name)
    {
        item.Name = name;
        item.LocalPosition = Vector3.Zero;
        item.LocalScale = Vector3.One;
    }

    private protected static void Activate(Transform item, bool allChildren)
    {
        if (allChildren) UI.Facade.ZVUI.SetActive(true, item);
        else item.SceneObject.Active = true;
    }

    void ForAll<T>(T argument, Action<Transform, T> action)
    {
        foreach (var list in m_item_dict.Values)
        {
            for (var i = list.Count - 1; i >= 0; i--)
            {
                if (ZVUtil.IsTransNull(list[i])) Take(list, i);
                else action(list[i], argument);
            }
        }
        foreach (var template in m_item_template_dict.Values)
            if (template != null) action(template, argument);
    }
}
