namespace ZorvGame;

/// <summary>Tells a view to end.</summary>
sealed class CmdFspMtBaseDestory() : FspCommand(CmdFspEnum.eMtBaseDestory)
{
    public static CmdFspMtBaseDestory Shared { get; } = new();
}
