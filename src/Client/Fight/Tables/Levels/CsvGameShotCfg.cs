/*
 * Groups shots by stage id, and finds a wave by scanning the list of its stage.
 */
namespace ZorvGame;

sealed class CsvGameShotCfg : GroupedTable<GameShotCSV>
{
    public Dictionary<int, List<GameShotCSV>> m_Data => Groups;

    public override int KeyWidth => 2;

    protected override IEnumerable<GameShotCSV> RowsToSave => RowsOfSaveKey;

    public static CsvGameShotCfg CreateCSV() => new();

    /// <summary>
    /// The third argument has no effect. An unknown stage or wave gives null, and the first of
    /// repeated waves is returned.
    /// </summary>
    public GameShotCSV? GetCSVData(int stageId, int waveId, int ignored = 0) =>
        Groups.Find(stageId).FirstWith(static row => row.WaveId, waveId);
}
