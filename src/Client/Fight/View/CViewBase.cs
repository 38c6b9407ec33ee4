namespace ZorvGame;

/// <summary>The visible side of something in a battle. The logic drives it by commands and never reads its state.</summary>
class CViewBase(eMtType type = eMtType.None)
{
    /// <summary>The handles of the entities that this view owns; the first is its main one.</summary>
    public readonly List<int> m_listEnt = [];
    public eMtType m_mtType = type;

    /// <summary>The view is to end at its next update.</summary>
    public bool m_Destory;

    /// <summary>The command is a reused object, valid only during this call. Null is ignored. An override calls this first.</summary>
    public virtual void DoCmd(IFspCmdType? cmd)
    {
        if (cmd?.GetCmdType() == CmdFspEnum.eMtBaseDestory) m_Destory = true;
    }

    /// <summary>Runs every frame, and returns whether the view lives on.</summary>
    public virtual bool Update(float time, float deltaTime) => !m_Destory;

    /// <summary>Hands the view's entities back for pooling.</summary>
    public virtual void Destroy()
    {
        for (var i = 0; i < m_listEnt.Count; i++) RemoveEnt(i);
        m_listEnt.Clear();
    }

    public virtual bool GetIsDestory() => m_Destory;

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
