namespace ZorvGame;

/// <summary>Switches the display of a state on or off.</summary>
sealed class CmdFspState() : FspCommand(CmdFspEnum.eState)
{
    public readonly List<int> param = [];
    public bool bAdd;
    public eMTShowState type;
}
