using System.Numerics;
using Engine.Objects;

namespace Client.Resources.Older;

/// <summary>
/// An instance pool for each of several templates, found by the template's name. All park their instances under one root.
/// </summary>
sealed class NamedInstancePool
{
    readonly Dictionary<string, ObjInstantian> m_ins_pool = [];
    Transform? m_empty_root;

    public void Init(Transform empty_root) => m_empty_root = empty_root;

    /// <summary>Adds a pool for the template, unless its name has one.</summary>
    public void Add(SceneObject obj)
    {
        if (Check(obj.Name)) return;
        if (m_empty_root == null) throw new InvalidOperationException($"There is no root to park '{obj.Name}' under: call Init first");
        var pool = new ObjInstantian();
        m_ins_pool[obj.Name] = pool;
        pool.Init(m_empty_root, obj, 0, 0, 1);
    }

    public bool Check(string name) => m_ins_pool.ContainsKey(name);

    public Transform? Get(string name) => m_ins_pool.GetValueOrDefault(name)?.AddItem();

    /// <summary>Parks the instance, still active. Its pool is found by its name, so it must not have been renamed.</summary>
    public void Return(Transform trans)
    {
        if (!m_ins_pool.TryGetValue(trans.Name, out var pool)) return;
        pool.ReturnItem(trans, true);
        trans.LocalPosition = Vector3.Zero;
    }

    public void Destory(string asset_name)
    {
        if (m_ins_pool.Remove(asset_name, out var pool)) pool.Clear();
    }

    public void Clear()
    {
        foreach (var pool in m_ins_pool.Values) pool.Clear();
        m_ins_pool.Clear();
        m_empty_root = null;
    }
}
