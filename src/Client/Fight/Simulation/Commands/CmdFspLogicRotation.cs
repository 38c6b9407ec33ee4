namespace ZorvGame;

sealed class CmdFspLogicRotation() : FspCommand(CmdFspEnum.eFspRotation)
{
    /// <summary>The new facing; with m_needRato, the pair (cosine, sine) by which the present facing turns.</summary>
    public Vector2d m_dir;
    public bool m_isMove;
    public bool m_direct;
    public bool m_needRato;

    public CmdFspLogicRotation(Vector2d dir, bool isMove, bool isDirect) : this()
    {
        m_dir = dir;
        m_isMove = isMove;
        m_direct = isDirect;
    }
}
