/*
 * Finds by text id where a text lives; a repeated id is logged, and the rows after it stay unread.
 */
namespace ZorvGame;

sealed class CsvTextInfoCfg() : KeyedTable<int, TextCsvData>(RepeatedKey.LogAndStop("CsvTextInfoCfg表中有重复字段:{0}"))
{
    public Dictionary<int, TextCsvData> m_dicData => Rows;

    public static CsvTextInfoCfg CreateCSV() => new();

    public TextCsvData? GetData(int textId) => Rows.Find(textId);
}
