namespace ZorvGame;

/// <summary>Adds a lasting effect to a creature's view, or removes it.</summary>
sealed class CmdFspBuff() : FspCommand(CmdFspEnum.eBuff)
{
    public bool bAdd;
    public int effectId;

    /// <summary>A value of SBindPont.eBindType.</summary>
    public int bindType;
    public float effectScale = 1;
}
