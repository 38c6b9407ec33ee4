namespace ZorvGame;

sealed class ExpeditionBattleLVRatio() : ListedTable<int, ExpeditionBattleLVRatioData>(RepeatedKey.KeepFirst)
{
    /// <summary>Sorted by rising level.</summary>
    public List<ExpeditionBattleLVRatioData> m_listData => AllRows;

    public static ExpeditionBattleLVRatio CreateCSV() => new();

    /// <summary>The first row above the level, or else the last row.</summary>
    public ExpeditionBattleLVRatioData? GetData(int battleLevel)
    {
        foreach (var row in AllRows)
            if (row.BattleLV > battleLevel) return row;
        return AllRows.Count > 0 ? AllRows[^1] : null;
    }

    protected override void _Load()
    {
        base._Load();
        AllRows.SortInPlace(row => row.BattleLV);
    }
}
