using Engine;
using Engine.Content;

namespace ZorvGame;

/// <summary>The fight game's resource list. Its records stay registered after the resource that brought them is unloaded.</summary>
sealed class ResInfosResource(ResInfo info) : Resource(info)
{
    public static readonly AllResInfoCsv m_csv = AllResInfoCsv.CreateCSV();

    /// <summary>The record of the list itself.</summary>
    public static ResInfo Describe() => new() { strName = "allresinfo", strUrl = "config/allresinfo", iType = ResType.ResInfosResource };

    /// <summary>Logs an error for an unknown id.</summary>
    public static ResInfo? GetResInfo(int id) => Find(m_csv.m_mapIDResInfo, id);

    /// <summary>The name is case-sensitive. Logs an error for an unknown one.</summary>
    public static ResInfo? GetResInfo(string name) => Find(m_csv.m_mapNameResInfo, name);

    public static Dictionary<int, ResInfo> GetResInfoDict() => m_csv.m_mapIDResInfo;

    public override bool OnLoadedLogic() => Read(GetAsset<TextAsset>()?.Bytes);

    /// <summary>Replaces the records with those of a list file: a count, then the records. Without bytes, the old ones stay.</summary>
    public static bool Read(byte[]? bytes)
    {
        if (bytes is not { Length: > 0 }) return false;
        m_csv.Clear();
        var stream = new JGameStream(bytes);
        for (int read = 0, count = stream.ReadInt(); read < count; read++)
        {
            var record = new ResInfo();
            if (!record.Load(stream))
            {
                Log.Error("fight", $"The resource list ends after {read} of its {count} records; pack or download it again");
                break;
            }
            if (!m_csv.m_mapIDResInfo.TryAdd(record.nResID, record)) Log.Error("fight", "重复的资源ID---" + record.nResID);
            else if (record.strName != "") m_csv.m_mapNameResInfo.TryAdd(record.strName, record);
        }
        return m_csv.m_mapIDResInfo.Count > 0;
    }

    /// <summary>Returns the bytes of a list file, as Read expects them.</summary>
    public static byte[] Write(IReadOnlyCollection<ResInfo> records)
    {
        var bytes = new MemoryStream();
        var stream = new JGameStream(bytes);
        stream.WriteInt(records.Count);
        foreach (var record in records) record.Save(stream);
        return bytes.ToArray();
    }

    static ResInfo? Find<TKey>(Dictionary<TKey, ResInfo> index, TKey key) where TKey : notnull
    {
        if (!index.TryGetValue(key, out var resource)) Log.Error("fight", "无法获取资源:" + key);
        return resource;
    }
}
