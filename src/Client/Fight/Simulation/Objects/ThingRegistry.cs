namespace ZorvGame;

/// <summary>
/// Owns the things of one kind, by map and uid. A table is enumerated in the order of insertion, where a new entry takes the place
/// that was freed last; battle results depend on that order. Adding while enumerating throws, and a death can add things.
/// </summary>
sealed class ThingRegistry<T> where T : CThing
{
    readonly PerMap<Dictionary<long, T>> _tables = new();
    readonly Dictionary<long, T> _none = [];

    /// <summary>Null for a map uid that has no table.</summary>
    public Dictionary<long, T>? Table(long? mapId) => _tables.Find(mapId);

    /// <summary>Empty for a map uid that has no table.</summary>
    public Dictionary<long, T>.ValueCollection All(long? mapId) => (Table(mapId) ?? _none).Values;

    public T? Get(long uid, long? mapId) => Table(mapId) is { } table && table.TryGetValue(uid, out var thing) ? thing : null;

    /// <summary>If the uid is taken, the first thing stays.</summary>
    public void Add(long uid, T thing, long? mapId) => _tables[mapId].TryAdd(uid, thing);

    public void Remove(long uid, long? mapId)
    {
        if (Get(uid, mapId) is not { } thing) return;
        thing.Destory();
        Table(mapId)?.Remove(uid);
    }

    /// <summary>Destroys all things of one map.</summary>
    public void CleanUp(long? mapId)
    {
        foreach (var thing in All(mapId)) thing.Destory();
        _tables.Drop(mapId);
    }
}
