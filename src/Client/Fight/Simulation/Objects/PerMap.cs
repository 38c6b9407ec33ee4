namespace ZorvGame;

/// <summary>One value for the main battle, which has no map uid, and one for each map uid.</summary>
sealed class PerMap<T> where T : class, new()
{
    readonly Dictionary<long, T> _byMap = [];
    T _main = new();

    /// <summary>The map's value, made on first use.</summary>
    public T this[long? mapId]
    {
        get
        {
            if (Find(mapId) is { } known) return known;
            var made = new T();
            _byMap[mapId!.Value] = made;
            return made;
        }
    }

    /// <summary>Null for a map uid that has no value yet.</summary>
    public T? Find(long? mapId)
    {
        if (mapId is not { } uid) return _main;
        return _byMap.TryGetValue(uid, out var value) ? value : null;
    }

    /// <summary>Forgets one map's value, and leaves the others alone.</summary>
    public void Drop(long? mapId)
    {
        if (mapId is { } uid) _byMap.Remove(uid);
        else _main = new T();
    }
}
