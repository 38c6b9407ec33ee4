namespace ZorvGame;

/// <summary>The registry of battle maps: the main map, and any that run beside it under a uid.</summary>
static class CMapMgr
{
    static readonly Dictionary<long, CMap> s_mapDic = [];
    static CMap? s_mainScene;

    /// <summary>If the uid is taken, the old map stays registered; the new one is answered all the same.</summary>
    public static T Create<T>(int sceneId, int typeId, GameServerManager serverManager, long? uid = null) where T : CMap, new()
    {
        var map = new T { m_sceneId = sceneId, m_typeId = typeId, ServerManager = serverManager, MapId = uid };
        if (uid is { } key) s_mapDic.TryAdd(key, map);
        else s_mainScene = map;
        return map;
    }

    public static CMap? Get(long? uid = null) => uid is not { } key ? s_mainScene : s_mapDic.TryGetValue(key, out var map) ? map : null;

    public static void EnterFrame(int frameIndex, long? uid = null) => Get(uid)?.EnterFrame(frameIndex);

    public static void Destroy(long? uid = null)
    {
        Get(uid)?.Destroy();
        if (uid is { } key) s_mapDic.Remove(key);
        else s_mainScene = null;
    }
}
