using System.Numerics;

namespace ZorvGame;

/// <summary>Tells a view to face a direction.</summary>
sealed class CmdFspRotation(Vector3 dir = default, bool direct = false) : FspCommand(CmdFspEnum.eFspRotation)
{
    public Vector3 m_ratation = dir;

    /// <summary>Turn at once instead of smoothly.</summary>
    public bool m_directRat = direct;
}
