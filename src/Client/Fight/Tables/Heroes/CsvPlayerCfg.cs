/*
 * Keeps the main hero rows by id, with repeated ids handled by RepeatedKey.Fail.
 */
namespace ZorvGame;

sealed class CsvPlayerCfg() : KeyedTable<int, HeroCsvData>(RepeatedKey.Fail)
{
    public Dictionary<int, HeroCsvData> m_dicData => Rows;

    public static CsvPlayerCfg CreateCSV() => new();

    public HeroCsvData? GetData(int heroId) => Rows.Find(heroId);
}
