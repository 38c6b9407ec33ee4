using Engine;

namespace ZorvGame;

/// <summary>The fight game's resource list.</summary>
sealed class ResInfosResource
{
    public static readonly AllResInfoCsv m_csv = AllResInfoCsv.CreateCSV();

    /// <summary>Logs an error for an unknown id.</summary>
    public static ResInfo? GetResInfo(int id) => Find(m_csv.m_mapIDResInfo, id);

    /// <summary>The name is case-sensitive. Logs an error for an unknown one.</summary>
    public static ResInfo? GetResInfo(string name) => Find(m_csv.m_mapNameResInfo, name);

    public static Dictionary<int, ResInfo> GetResInfoDict() => m_csv.m_mapIDResInfo;

    static ResInfo? Find<TKey>(Dictionary<TKey, ResInfo> index, TKey key) where TKey : notnull
    {
        if (!index.TryGetValue(key, out var resource)) Log.Error("fight", "无法获取资源:" + key);
        return resource;
    }
}
