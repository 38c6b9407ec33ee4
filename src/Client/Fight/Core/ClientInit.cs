namespace ZorvGame;

/// <summary>The start-up of the fight game, and the start of each battle.</summary>
sealed class ClientInit
{
    /// <summary>What the current start shows while it loads.</summary>
    public FGLoadingType LoadingType { get; set; }
}
