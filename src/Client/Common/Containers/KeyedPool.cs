using Engine.Objects;

namespace Client.Common.Containers;

/// <summary>
/// What the keyed pools share: entries, and their keys from the one not used for longest to the newest. A pool never
/// destroys a value itself. Callbacks may change the pool that calls them. Main thread only.
/// </summary>
abstract class KeyedPool<K, T>(int size) where K : notnull
{
    public delegate void HandleFunc(K key, T cur_object);

    public delegate void HandleAddFunc();

    public delegate bool MatchFunc(K key, T cur_object);

    /// <summary>Called before every addition, also of a key that is there.</summary>
    public HandleAddFunc? HandlePreAddCallback;

    protected readonly Dictionary<K, T> m_obj_hash = [];
    protected readonly List<K> m_key_list = [];
    protected int m_pool_size = size;

    public void SetMaxPoolSize(int size) => m_pool_size = size;

    public int GetUsedSize() => m_key_list.Count;

    public int GetObjectSize() => m_key_list.Count;

    /// <summary>Also true for a value that was destroyed since.</summary>
    public bool ContainsKey(K key) => m_obj_hash.ContainsKey(key);

    /// <summary>The entries themselves. Don't change the pool while walking them.</summary>
    public Dictionary<K, T> GetObjectHash() => m_obj_hash;

    /// <summary>As GetObject; the value may be a destroyed one.</summary>
    public T? this[K key]
    {
        get
        {
            T? value = default;
            GetObject(key, ref value);
            return value;
        }
    }

    /// <summary>Makes the key the newest. A value that was destroyed is written to ret, forgotten, and counts as not found.</summary>
    public bool GetObject(K cur_key, ref T? ret)
    {
        if (!m_obj_hash.TryGetValue(cur_key, out var value)) return false;
        ret = value;
        m_key_list.Remove(cur_key);
        if (value.IsAlive()) m_key_list.Add(cur_key);
        else m_obj_hash.Remove(cur_key);
        return value.IsAlive();
    }

    /// <summary>Adds or replaces, as the newest.</summary>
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
