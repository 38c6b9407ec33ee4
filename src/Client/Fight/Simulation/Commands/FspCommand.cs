namespace ZorvGame;

/// <summary>The base of all commands. Those for the logic have fixed-point vectors, those for views have world vectors.</summary>
abstract class FspCommand(CmdFspEnum kind) : IFspCmdType
{
    public readonly CmdFspEnum cmdenum = kind;

    public CmdFspEnum GetCmdType() => cmdenum;
}
