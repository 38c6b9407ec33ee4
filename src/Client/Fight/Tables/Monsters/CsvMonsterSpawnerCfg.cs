/*
 * Groups monster spawners by stage, for use as a whole list or one at a time by spawner id.
 */
namespace ZorvGame;

sealed class CsvMonsterSpawnerCfg : GroupedTable<MonsterSpawnerCSV>
{
    public Dictionary<int, List<MonsterSpawnerCSV>> m_Data => Groups;

    public override int KeyWidth => 2;

    protected override IEnumerable<MonsterSpawnerCSV> RowsToSave => RowsOfSaveKey;

    public static CsvMonsterSpawnerCfg CreateCSV() => new();

    /// <summary>
    /// This is the table's own list and not a copy; it is null for a stage without spawners.
    /// </summary>
    public List<MonsterSpawnerCSV>? GetMapSpawnList(int stageId) => Groups.Find(stageId);

    public MonsterSpawnerCSV? GetCSVData(int stageId, int id) => Groups.Find(stageId).FirstWith(static row => row.Id, id);
}
