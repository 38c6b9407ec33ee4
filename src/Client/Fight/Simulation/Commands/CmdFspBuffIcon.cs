namespace ZorvGame;

/// <summary>Adds an icon to a creature's head bar, or removes it.</summary>
sealed class CmdFspBuffIcon(int iconId) : FspCommand(CmdFspEnum.eBuffIcon)
{
    public bool bAdd;
    public int iconId = iconId;
    public int labelId = iconId;
}
