namespace ZorvGame;

/// <summary>Serves both as input for a creature and as a command for its view.</summary>
sealed class CmdFspStopMove() : FspCommand(CmdFspEnum.eFspStopMove)
{
    public static CmdFspStopMove Shared { get; } = new();
}
