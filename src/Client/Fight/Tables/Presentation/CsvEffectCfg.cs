/*
 * Finds effects by id, where the first row of a repeated id wins.
 */
namespace ZorvGame;

sealed class CsvEffectCfg() : KeyedTable<int, EffectCsvData>(RepeatedKey.KeepFirst)
{
    public Dictionary<int, EffectCsvData> m_dicData => Rows;

    /// <summary>
    /// Saves the rows the dictionary kept, so dropped repeats are not written.
    /// </summary>
    protected override IEnumerable<EffectCsvData> RowsToSave => Rows.Values;

    public static CsvEffectCfg CreateCSV() => new();

    public EffectCsvData? GetData(int effectId) => Rows.Find(effectId);
}
