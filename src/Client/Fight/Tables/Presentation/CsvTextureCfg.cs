/*
 * Finds icons by id, giving null for an unknown one; a repeated id is logged and stops the load.
 */
namespace ZorvGame;

sealed class CsvTextureCfg() : KeyedTable<int, TextureCsvData>(RepeatedKey.LogAndStop("CsvTextureCfg表中有重复字段:{0}"))
{
    public Dictionary<int, TextureCsvData> m_dicData => Rows;

    public static CsvTextureCfg CreateCSV() => new();

    public TextureCsvData? GetData(int iconId) => Rows.Find(iconId);
}
