namespace ZorvGame;

/// <summary>The entities that a view owns. The logic doesn't touch them.</summary>
partial class CViewBase
{
    /// <summary>The handles of the entities that this view owns; the first is its main one.</summary>
    public readonly List<int> m_listEnt = [];

    /// <summary>Hands the view's entities back for pooling.</summary>
    public virtual void Destroy()
    {
        for (var i = 0; i < m_listEnt.Count; i++) RemoveEnt(i);
        m_listEnt.Clear();
    }

    public void AddEnt(int handle)
    {
        if (!m_listEnt.Contains(handle)) m_listEnt.Add(handle);
    }

    /// <summary>Null past the end of the list, and for an entity that has been removed.</summary>
    public NewEntity? GetEnt(int index) => (uint)index < (uint)m_listEnt.Count ? EntityMgr.Instance.GetEnity(m_listEnt[index]) : null;

    /// <summary>Removes the entity, and leaves its handle in the list.</summary>
    public void RemoveEnt(int index)
    {
        if ((uint)index < (uint)m_listEnt.Count) EntityMgr.Instance.RemoveEntity(m_listEnt[index]);
    }

    /// <summary>Hands the entity over to the caller, so that it outlives the view.</summary>
    public NewEntity? TakeEnt(int index)
    {
        var entity = GetEnt(index);
        if ((uint)index < (uint)m_listEnt.Count) m_listEnt[index] = 0;
        return entity;
    }
}
