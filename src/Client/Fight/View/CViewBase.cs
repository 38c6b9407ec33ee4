namespace ZorvGame;

/// <summary>The visible side of something in a battle. The logic drives it by commands and never reads its state.</summary>
class CViewBase(eMtType type = eMtType.None)
{
    /// <summary>The handles of the entities that this view owns; the first is its main one.</summary>
    public readonly List<int> m_listEnt = [];
    public eMtType m_mtType = type;

    /// <summary>The view is to end at its next update.</summary>
    public bool m_Destory;

    /// <summary>The command is a reused object, valid only during this call. An override calls this first.</summary>
    public virtual void DoCmd(IFspCmdType cmd)
    {
        if (cmd.GetCmdType() == CmdFspEnum.eMtBaseDestory) m_Destory = true;
    }

    /// <summary>Runs every frame, and answers whether the view lives on.</summary>
    public virtual bool Update(float time, float deltaTime) => !m_Destory;

    public virtual void Destroy() => m_listEnt.Clear();

    public virtual bool GetIsDestory() => m_Destory;

    public void AddEnt(int handle)
    {
        if (!m_listEnt.Contains(handle)) m_listEnt.Add(handle);
    }
}
