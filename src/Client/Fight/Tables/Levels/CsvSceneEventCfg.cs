/*
 * Finds scene events by id through the keyed table; the lookup's second argument has no effect.
 */
namespace ZorvGame;

sealed class CsvSceneEventCfg() : KeyedTable<int, SceneEventCSV>(RepeatedKey.Fail)
{
    public Dictionary<int, SceneEventCSV> m_CSV => Rows;

    public static CsvSceneEventCfg CreateCSV() => new();

    public SceneEventCSV? GetCSV(int id, int ignored = 0) => Rows.Find(id);
}
