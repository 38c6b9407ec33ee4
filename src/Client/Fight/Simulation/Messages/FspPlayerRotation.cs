/*
 * Turns a creature to a given facing, or by an angle from its present one. CommandFor resolves the
 * second form, so the command holds a resulting facing either way.
 */
namespace ZorvGame;

sealed class FspPlayerRotation() : CreatureMessage(FspGameKey.FspPlayerRotation, size: 24)
{
    static readonly CmdFspLogicRotation s_command = new();

    /// <summary>The new facing; with m_needRota, the pair (cosine, sine) by which the present facing turns.</summary>
    public Vector2d m_dir;
    public bool m_isMove;
    public bool m_isDirect;
    public bool m_needRota;
    public MoveEnum m_moveEnum;

    public static NetMessage CreateMessage() => new FspPlayerRotation();

    protected override void ReadOrder(JGameStream stream)
    {
        m_dir = ReadVector(stream);
        // The flags take one byte each: 13 bytes without an order, 8 for the vector and 3 here
        // make 24.
        m_isMove = stream.ReadBool();
        m_isDirect = stream.ReadBool();
        m_needRota = stream.ReadBool();
    }

    protected override IFspCmdType CommandFor(CCreature creature)
    {
        // With m_needRota, (0, 1) is a quarter turn from the facing at this moment.
        s_command.m_dir = m_needRota ? creature.GetDir().Rotated(m_dir.x, m_dir.y) : m_dir;
        s_command.m_isMove = m_isMove;
        s_command.m_direct = m_isDirect;
        return s_command;
    }
}
