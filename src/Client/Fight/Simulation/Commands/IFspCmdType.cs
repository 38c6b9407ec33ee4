namespace ZorvGame;

/// <summary>
/// An instruction for a creature's logic or for a view. Senders reuse their command objects, so a command is valid only during
/// the call that delivers it; a receiver copies what it keeps.
/// </summary>
interface IFspCmdType
{
    CmdFspEnum GetCmdType();
}
