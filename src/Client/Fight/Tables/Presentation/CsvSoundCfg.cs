/*
 * Finds sounds by id; the first row of a repeated id stays and the repeat is logged.
 */
namespace ZorvGame;

sealed class CsvSoundCfg() : KeyedTable<int, SoundCsvData>(RepeatedKey.KeepFirstAndLog("重复ID：{0}"))
{
    public Dictionary<int, SoundCsvData> m_dicData => Rows;

    protected override IEnumerable<SoundCsvData> RowsToSave => Rows.Values;

    public static CsvSoundCfg CreateCSV() => new();

    public SoundCsvData? GetData(int soundId) => Rows.Find(soundId);
}
