namespace Client.Common.Containers;

/// <summary>
/// A keyed pool that evicts the least recently used entries when an addition exceeds its size. Entries added with the same asset bundle
/// path are evicted together, and never to make room for another entry of that bundle.
/// </summary>
class ObjectPool<K, T>(int size) : KeyedPool<K, T>(size) where K : notnull
{
    /// <summary>Called to dispose of an evicted value. It may add the value again.</summary>
    public HandleFunc? HandleRemove;

    /// <summary>Decides whether an entry may be evicted. If it refuses all, the pool grows past its size.</summary>
    public MatchFunc? CanRemove;

    // Bundle path to the keys ever added with it, in that order. Never shrinks.
    readonly Dictionary<string, List<K>> obj_assetbundle_hash = [];

    public void AddObject(K cur_key, T cur_object, string? asset_bundle_path = "")
    {
        Put(cur_key, cur_object);
        if (!string.IsNullOrEmpty(asset_bundle_path))
        {
            var keys = obj_assetbundle_hash.GetOrCreate(asset_bundle_path);
            if (!keys.Contains(cur_key)) keys.Add(cur_key);
        }
        if (m_key_list.Count <= m_pool_size) return;
        if (CanRemove == null) DeleteObject(m_key_list[0]);
        else ForceCheckDel(cur_key, asset_bundle_path);
    }

    public void DeleteObject(K cur_key)
    {
        if (Take(cur_key, out var value)) HandleRemove?.Invoke(cur_key, value!);
    }

    /// <summary>
    /// Evicts the oldest entries, each with its whole bundle, until the pool fits its size. Keeps cur_key and its bundle.
    /// </summary>
    public void ForceCheckDel(K cur_key, string? asset_bundle_key = "")
    {
        var marked = new List<K>();
        for (var i = 0; i < m_key_list.Count; i++)
        {
            var key = m_key_list[i];
            var value = m_obj_hash[key];
            if (MayGo(key, value) && !EqualityComparer<K>.Default.Equals(key, cur_key) && !IsSameAssetBundle(key, asset_bundle_key))
            {
                marked.AddRange(GetSameAssetBundleKeyList(key));
                HandleRemove?.Invoke(key, value);
            }
            if (m_key_list.Count - marked.Count <= m_pool_size) break;
        }
        foreach (var key in marked) Take(key, out _);
    }

    /// <summary>Evicts every entry that CanRemove allows, newest first.</summary>
    public void ClearObjList()
    {
        for (var i = m_key_list.Count - 1; i >= 0; i--)
        {
            if (i >= m_key_list.Count) continue;              // a callback removed others
            var key = m_key_list[i];
            if (MayGo(key, m_obj_hash[key])) DeleteObject(key);
        }
    }

    bool MayGo(K key, T value) => CanRemove == null || CanRemove(key, value);

    public bool IsSameAssetBundle(K key, string? assetbundle_path) =>
        assetbundle_path != null && obj_assetbundle_hash.TryGetValue(assetbundle_path, out var keys) && keys.Contains(key);

    /// <summary>All keys ever added with this key's bundle, or the key alone.</summary>
    public List<K> GetSameAssetBundleKeyList(K key) =>
        obj_assetbundle_hash.TryGetValue(GetAssetPathByKey(key), out var keys) ? [.. keys] : [key];

    string GetAssetPathByKey(K key)
    {
        foreach (var (path, keys) in obj_assetbundle_hash)
            if (keys.Contains(key)) return path;
        return "";
    }
}
