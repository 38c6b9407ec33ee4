/*
 * Finds scenes by an unsigned id. GetSceneInfo returns null after logging an unknown id, so its
 * callers must still handle null.
 */
namespace ZorvGame;

sealed class CsvSceneCfg() : KeyedTable<uint, CsvSceneInfo>(RepeatedKey.Fail)
{
    public Dictionary<uint, CsvSceneInfo> m_SceneDict => Rows;

    public static CsvSceneCfg CreateCSV() => new();

    /// <summary>Logs an error for an unknown id.</summary>
    public CsvSceneInfo? GetSceneInfo(uint sceneId)
    {
        if (!Rows.TryGetValue(sceneId, out var scene)) TableLog.Error("获取无效场景数据：" + sceneId);
        return scene;
    }
}
