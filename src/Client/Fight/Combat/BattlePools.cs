namespace ZorvGame;

static class BattlePools
{
    /// <summary>How many objects of all battle pools are rented. It is back at 0 once a battle has been cleared away.</summary>
    public static int InUse { get; set; }
}
