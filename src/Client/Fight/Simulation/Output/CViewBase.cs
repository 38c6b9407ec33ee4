namespace ZorvGame;

/// <summary>
/// The visible side of something in a battle, as the logic knows it: the logic drives it by commands and never reads its state. What the
/// view shows belongs to the presentation, which has the rest of this class in the folder View.
/// </summary>
partial class CViewBase(eMtType type = eMtType.None)
{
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

    public virtual bool GetIsDestory() => m_Destory;
}
