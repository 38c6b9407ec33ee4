namespace ZorvGame;

/// <summary>Decides for the controlled hero during automatic play.</summary>
sealed class CAiMasterPlayer : CAiCreature
{
    /// <summary>While false, the hero stays in shoot combat.</summary>
    public bool CanExitShoot = true;

    /// <summary>Called when the hero is destroyed.</summary>
    public void UnInit() { }
}
