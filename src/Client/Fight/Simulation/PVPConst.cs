namespace ZorvGame;

static class PVPConst
{
    /// <summary>Client and server fight by the same rules only if it is the same for both.</summary>
    public const int NumericalBattleVersion = 1;
}
