using Client.Common.Containers;

namespace Client.Resources.Pools;

/// <summary>A keyed pool that never evicts by itself: its owner goes through KeyList and deletes entries.</summary>
sealed class ObjectPoolNew<K, T>(int size) : KeyedPool<K, T>(size) where K : notnull
{
    /// <summary>The live list, oldest key first.</summary>
    public List<K> KeyList => m_key_list;

    public void AddObject(K cur_key, T cur_object) => Put(cur_key, cur_object);

    public void DeleteObject(K cur_key) => Take(cur_key, out _);

    public void ClearObjList() => Clear();
}
