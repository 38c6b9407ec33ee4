namespace ZorvGame;

static class PVPConst
{
    /// <summary>The version of the battle rules. Client and server compute the same results only if their versions match.</summary>
    public const int NumericalBattleVersion = 1;
}
