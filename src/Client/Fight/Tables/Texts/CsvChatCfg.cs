/*
 * Finds story chat lines by id; a repeated id is logged and ends the load, keeping the rows before
 * it.
 */
namespace ZorvGame;

sealed class CsvChatCfg() : KeyedTable<int, ChatCsvData>(RepeatedKey.LogAndStop("CsvChatCfg表中有重复字段:{0}"))
{
    public Dictionary<int, ChatCsvData> m_dicData => Rows;

    public static CsvChatCfg CreateCSV() => new();

    public ChatCsvData? GetData(int chatId) => Rows.Find(chatId);
}
