/*
 * Orders a creature to stop; the message has no fields of its own, so ReadOrder reads nothing.
 */
namespace ZorvGame;

sealed class FspPlayerMoveStop() : CreatureMessage(FspGameKey.FspPlayerMoveStop, size: 13)
{
    public static NetMessage CreateMessage() => new FspPlayerMoveStop();

    protected override void ReadOrder(JGameStream stream) { }

    protected override IFspCmdType CommandFor(CCreature creature) => CmdFspStopMove.Shared;
}
