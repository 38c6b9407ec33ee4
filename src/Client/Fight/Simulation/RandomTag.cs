namespace ZorvGame;

/// <summary>
/// The tags of GameServerManager.GetRand. The card battle's log prints the tag with each random number, to tell what it was drawn for.
/// </summary>
static class RandomTag
{
    public const int General = 500;
    public const int PositionX = 510, PositionY = 512;
    public const int CriticalHit = 515;
}
