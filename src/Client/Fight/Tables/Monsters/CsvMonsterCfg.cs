/*
 * Finds monsters by id, giving null for an unknown one.
 */
namespace ZorvGame;

sealed class CsvMonsterCfg() : KeyedTable<int, MonsterCSV>(RepeatedKey.Fail)
{
    public Dictionary<int, MonsterCSV> m_monsterCSV => Rows;

    /// <summary>
    /// Sorted by id, so the saved order doesn't depend on the order of loading.
    /// </summary>
    protected override IEnumerable<MonsterCSV> RowsToSave => Rows.Values.OrderBy(row => row.ID);

    public static CsvMonsterCfg CreateCSV() => new();

    public MonsterCSV? GetMonsterCSV(int id, int ignored = 0) => Rows.Find(id);
}
