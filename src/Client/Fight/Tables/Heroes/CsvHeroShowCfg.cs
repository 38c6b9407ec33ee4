/*
 * Looks up the staging rows of the 3D showcase by id, handling repeated ids through
 * RepeatedKey.LogAndStop.
 */
namespace ZorvGame;

sealed class CsvHeroShowCfg() : KeyedTable<int, HeroShowCsvData>(RepeatedKey.LogAndStop("CsvHeroShowCfg表中有重复字段:{0}"))
{
    public Dictionary<int, HeroShowCsvData> m_dicData => Rows;

    public static CsvHeroShowCfg CreateCSV() => new();

    public HeroShowCsvData? GetData(int id) => Rows.Find(id);
}
