namespace ZorvGame;

static class PVPConst
{
    /// Client and server fight by the same rules only if it is the same for both.
    public const int NumericalBattleVersion = 1;
}
