namespace ZorvGame;

/// <summary>The registry of battle maps: the main map, a slot for a city map, and any that run beside them under a uid.</summary>
static class CMapMgr
{
    static readonly Dictionary<long, CMap> s_mapDic = [];
    static CMap? s_mainScene;
    static CMap? s_slgmainScene;

    /// <summary>If the uid is taken, the old map stays registered; the new one is still returned.</summary>
    public static T Create<T>(int sceneId, int typeId, GameServerManager serverManager, long? uid = null) where T : CMap, new()
    {
        var map = new T { m_sceneId = sceneId, m_typeId = typeId, ServerManager = serverManager, MapId = uid };
        if (uid is { } key) s_mapDic.TryAdd(key, map);
        else if (map.IsSlgMap()) s_slgmainScene = map;
        else s_mainScene = map;
        return map;
    }

    /// <summary>Without a uid, the main map, or the city map if there is none.</summary>
    public static CMap? Get(long? uid = null) => uid == null ? s_mainScene ?? s_slgmainScene : Find(uid);

    public static void EnterFrame(int frameIndex, long? uid = null)
    {
        Find(uid)?.EnterFrame(frameIndex);
        if (uid == null) s_slgmainScene?.EnterFrame(frameIndex);
    }

    public static void Destroy(long? uid = null)
    {
        Find(uid)?.Destroy();
        if (uid is { } key) s_mapDic.Remove(key);
        else s_mainScene = null;
    }

    static CMap? Find(long? uid)
    {
        if (uid is not { } key) return s_mainScene;
        return s_mapDic.TryGetValue(key, out var map) ? map : null;
    }
}
