/*
 * Carries a move order: ReadOrder takes the direction from the bytes, and CommandFor copies it
 * into a command object that all these messages share.
 */
namespace ZorvGame;

sealed class FspPlayerMove() : CreatureMessage(FspGameKey.FspPlayerMove, size: 21)
{
    static readonly CmdFspLogicMove s_command = new();

    public Vector2d m_dir;

    /// <summary>Not part of the byte form.</summary>
    public MoveEnum m_moveEnum;

    public static NetMessage CreateMessage() => new FspPlayerMove();

    protected override void ReadOrder(JGameStream stream) => m_dir = ReadVector(stream);

    protected override IFspCmdType CommandFor(CCreature creature)
    {
        // Both fields are set each time, or the shared command would keep the previous message's
        // values.
        s_command.m_dir = m_dir;
        s_command.m_moveDir = m_moveEnum;
        return s_command;
    }
}
