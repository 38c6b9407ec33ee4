using System.Numerics;

namespace ZorvGame;

/// <summary>Tells a view to start or change its walking animation.</summary>
sealed class CmdFspMove(Vector3 dir = default) : FspCommand(CmdFspEnum.eFspMove)
{
    public Vector3 m_dir = dir;
    public MoveEnum m_moveEnum;
    public bool m_isInCombat;
    public bool m_moveAni = true;
    public bool m_isSprint;
}
