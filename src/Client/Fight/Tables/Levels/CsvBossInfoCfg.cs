/*
 * Looks up what the boss panel shows by monster id, handling repeated ids through
 * RepeatedKey.LogAndStop.
 */
namespace ZorvGame;

sealed class CsvBossInfoCfg() : KeyedTable<int, BossInfoCsvData>(RepeatedKey.LogAndStop("CsvBossInfoCfg表中有重复字段:{0}"))
{
    public Dictionary<int, BossInfoCsvData> m_dicData => Rows;

    public static CsvBossInfoCfg CreateCSV() => new();

    public BossInfoCsvData? GetData(int monsterId) => Rows.Find(monsterId);
}
