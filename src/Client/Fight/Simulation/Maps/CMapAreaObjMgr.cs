namespace ZorvGame;

/// <summary>The registry of map areas. Unlike the others, it has one table for all maps.</summary>
static class CMapAreaObjMgr
{
    static readonly ThingRegistry<CMapAreaObj> m_dicMapArea = new();
    static long g_uid;

    public static long GenerateUid() => ++g_uid;

    /// <summary>The area is registered only when it enters the map. Null if the current map has no area of this id.</summary>
    public static CMapAreaObj? Create(int dataId) => Create(dataId, GenerateUid());

    public static CMapAreaObj? Create(int dataId, long uid) =>
        Get(uid) ?? (CMapMgr.Get() is { } map && BattleTables.Area(map.m_sceneId, dataId) is { } row ? new CMapAreaObj(row, uid) : null);

    public static void Add(long uid, CMapAreaObj area) => m_dicMapArea.Add(uid, area, null);

    public static void Remove(long uid) => m_dicMapArea.Remove(uid, null);

    public static void CleanUp()
    {
        m_dicMapArea.CleanUp(null);
        g_uid = 0;
    }

    public static CMapAreaObj? Get(long uid) => m_dicMapArea.Get(uid, null);

    public static Dictionary<long, CMapAreaObj> GetAreaObjDic() => m_dicMapArea.Table(null)!;

    public static CMapAreaObj? GetByDataType(int dataId)
    {
        foreach (var area in m_dicMapArea.All(null))
            if (area.GetDataTypeId() == dataId) return area;
        return null;
    }

    public static bool IsExistMapAreaObj() => GetAreaObjDic().Count > 0;

    public static bool IsExistShowMapAreaObj()
    {
        foreach (var area in m_dicMapArea.All(null))
            if (area.IsShow) return true;
        return false;
    }
}
