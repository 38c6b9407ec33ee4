namespace ZorvGame;

/// <summary>Decides for a monster.</summary>
sealed class CAiMonster : CAiCreature
{
    /// <summary>The monster has cast its rage skill.</summary>
    public bool _triggerRage;
}
