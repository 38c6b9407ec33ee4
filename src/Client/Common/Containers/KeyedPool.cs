using System.Runtime.InteropServices;
using Engine.Objects;

namespace Client.Common.Containers;

/// <summary>
/// Base of the keyed pools: a cache whose keys are ordered from least to most recently used. A pool never destroys a value itself.
/// Callbacks may modify the pool that calls them. Main thread only.
/// </summary>
abstract class KeyedPool<K, T>(int size) where K : notnull
{
    public delegate void HandleFunc(K key, T cur_object);

    public delegate void HandleAddFunc();

    public delegate bool MatchFunc(K key, T cur_object);

    /// <summary>Called before every addition, even if the key is already in the pool.</summary>
    public HandleAddFunc? HandlePreAddCallback;

    protected readonly Dictionary<K, T> m_obj_hash = [];
    protected readonly List<K> m_key_list = [];
    protected int m_pool_size = size;

    public void SetMaxPoolSize(int size) => m_pool_size = size;

    public int GetUsedSize() => m_key_list.Count;

    public int GetObjectSize() => m_key_list.Count;

    /// <summary>Whether the key is in the pool, even if its value has been destroyed.</summary>
    public bool ContainsKey(K key) => m_obj_hash.ContainsKey(key);

    /// <summary>The live dictionary, not a copy. Don't modify the pool while enumerating it.</summary>
    public Dictionary<K, T> GetObjectHash() => m_obj_hash;

    /// <summary>Looks a value up like GetObject. It may return a destroyed object.</summary>
    public T? this[K key]
    {
        get
        {
            T? value = default;
            GetObject(key, ref value);
            return value;
        }
    }

    /// <summary>
    /// Looks a value up and marks it most recently used. A destroyed value is still written to ret, but its
    /// entry is removed and the result is false.
    /// </summary>
    public bool GetObject(K cur_key, ref T? ret)
    {
        if (!m_obj_hash.TryGetValue(cur_key, out var value)) return false;
        ret = value;
        m_key_list.RemoveAt(IndexOf(cur_key));
        if (value.IsAlive()) m_key_list.Add(cur_key);
        else m_obj_hash.Remove(cur_key);
        return value.IsAlive();
    }

    /// <summary>Callers mostly pass the same cached text again, and comparing references is much quicker than comparing texts.</summary>
    int IndexOf(K key)
    {
        var keys = CollectionsMarshal.AsSpan(m_key_list);
        for (var i = keys.Length - 1; i >= 0 && !typeof(K).IsValueType; i--)
            if (ReferenceEquals(keys[i], key)) return i;
        return m_key_list.IndexOf(key);
    }

    /// <summary>Adds or replaces an entry and marks it most recently used.</summary>
    protected void Put(K key, T value)
    {
        HandlePreAddCallback?.Invoke();
        Take(key, out _);
        m_key_list.Add(key);
        m_obj_hash.Add(key, value);
    }

    protected bool Take(K key, out T? value)
    {
        if (!m_obj_hash.Remove(key, out value)) return false;
        m_key_list.Remove(key);
        return true;
    }

    public void Clear()
    {
        m_obj_hash.Clear();
        m_key_list.Clear();
    }
}
