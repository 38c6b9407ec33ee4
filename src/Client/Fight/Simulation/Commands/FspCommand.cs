namespace ZorvGame;

/// <summary>The base of all commands. Those for the logic have fixed-point vectors, those for views have world vectors.</summary>
abstract class FspCommand(CmdFspEnum kind) : IFspCmdType
{
    public readonly CmdFspEnum cmdenum = kind;

    public CmdFspEnum GetCmdType() => cmdenum;

    /// <summary>A shallow copy, for a receiver that keeps the command.</summary>
    public T Copy<T>() where T : FspCommand => (T)MemberwiseClone();
}
