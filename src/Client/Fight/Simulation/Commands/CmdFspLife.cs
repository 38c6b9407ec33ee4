namespace ZorvGame;

/// <summary>Tells a view that its creature has died or come back to life.</summary>
sealed class CmdFspLife() : FspCommand(CmdFspEnum.eLife)
{
    /// <summary>True for alive.</summary>
    public bool state;
    public int realCampId;
    public eMonsterType monsterType;

    /// <summary>The handle of the model to which dropped coins fly.</summary>
    public int coinFlyTargetEntId;
}
