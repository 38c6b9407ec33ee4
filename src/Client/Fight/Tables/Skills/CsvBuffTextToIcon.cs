/*
 * Finds the label that goes with a buff icon's id; a repeated id fails the whole load.
 */
namespace ZorvGame;

sealed class CsvBuffTextToIcon() : KeyedTable<int, BuffTextToIconCsv>(RepeatedKey.Fail)
{
    public Dictionary<int, BuffTextToIconCsv> _dict => Rows;

    public static CsvBuffTextToIcon CreateCSV() => new();

    public BuffTextToIconCsv? GetTextToIconCsvById(int textId) => Rows.Find(textId);
}
