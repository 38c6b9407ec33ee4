namespace Client.Data;

/// <summary>The constants of battles, as JsonGameData reads them. Scripts use the short names.</summary>
sealed class BattleConstQuend
{
    public int a0, a1, a2, a3, a7, a8, a9, a13;
    public List<int>? a5, a6, a12, a14;
    public List<List<int>>? a10, a11, a15;
}
