/*
 * Finds monster AI settings by id; the lookup's second argument has no effect.
 */
namespace ZorvGame;

sealed class CsvMonsterAICfg() : KeyedTable<int, MonsterAICSV>(RepeatedKey.Fail)
{
    public Dictionary<int, MonsterAICSV> m_monsterAICSV => Rows;

    public static CsvMonsterAICfg CreateCSV() => new();

    public MonsterAICSV? GetAICSV(int id, int ignored = 0) => Rows.Find(id);
}
