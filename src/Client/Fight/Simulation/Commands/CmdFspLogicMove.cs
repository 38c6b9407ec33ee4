using System.Numerics;

namespace ZorvGame;

sealed class CmdFspLogicMove() : FspCommand(CmdFspEnum.eFspMove)
{
    public Vector2d m_dir;

    /// <summary>An end point that replaces the direction, if both its coordinates are above 0. Frame messages don't carry it.</summary>
    public Vector2d m_pos;
    public MoveEnum m_moveDir;

    public CmdFspLogicMove(Vector2d dir, MoveEnum moveDir = MoveEnum.eFront) : this() => (m_dir, m_moveDir) = (dir, moveDir);

    /// <summary>The angle is the joystick's, in degrees clockwise from forward.</summary>
    public CmdFspLogicMove(Vector3 dir, float angle) : this(new Vector2d(dir), angle switch
    {
        < 45 or > 315 => MoveEnum.eFront,
        < 135 => MoveEnum.eRight,
        < 225 => MoveEnum.eBack,
        _ => MoveEnum.eLeft,
    })
    {
    }

    public CmdFspLogicMove CopyFrom(CmdFspLogicMove other)
    {
        m_dir = other.m_dir;
        m_pos = other.m_pos;
        m_moveDir = other.m_moveDir;
        return this;
    }
}
