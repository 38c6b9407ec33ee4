/*
 * Finds guides by id; the first row of an id stays, and a repeat is logged.
 */
namespace ZorvGame;

sealed class CsvGuideCfg() : KeyedTable<int, GuideCsvData>(RepeatedKey.KeepFirstAndLog("GuideCSV重复ID：{0}"))
{
    public Dictionary<int, GuideCsvData> m_dicData => Rows;

    public static CsvGuideCfg CreateCSV() => new();

    public GuideCsvData? GetData(int guideId) => Rows.Find(guideId);

    /// <summary>
    /// Stores by the same Add as loading, so it can't overwrite a guide; null is ignored.
    /// </summary>
    public void SaveCsvData(GuideCsvData? row)
    {
        if (row != null) Add(row);
    }
}
