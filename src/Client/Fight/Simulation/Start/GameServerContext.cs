namespace ZorvGame;

/// <summary>The state that belongs to one battle; each start makes a new one.</summary>
sealed class GameServerContext
{
    public readonly FSPRandom random = new();
    public GameParam param = new();
    public int currentFrameIndex;

    /// <summary>The control-start message has run, so frames step the map.</summary>
    public bool isBeignControl;

    /// <summary>How often GetRand has been called. Two runs of a battle that differ here have diverged.</summary>
    public int RandomDraws { get; set; }
}
