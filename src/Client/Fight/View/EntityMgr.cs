namespace ZorvGame;

/// <summary>The registry of entities by handle. It has no cache yet, so a removed entity is destroyed at once.</summary>
sealed class EntityMgr : ServerSingleton<EntityMgr>
{
    readonly Dictionary<int, NewEntity> _entities = [];
    int _lastHandle;

    /// <summary>Answers the entity's handle. The callback also runs if the load fails; the entity then has no transform.</summary>
    public int CreateEntity(eEntityType type, EntityBaseInfo info, Action<NewEntity>? ready)
    {
        var entity = type == eEntityType.eSoundEntity ? new SoundEntity() : new NewEntity();
        _entities[entity.m_hid = ++_lastHandle] = entity;
        entity.Load(info, ready);
        return entity.m_hid;
    }

    public NewEntity? GetEnity(int handle) => _entities.GetValueOrDefault(handle);

    public void RemoveEntity(int handle, bool bCache = true)
    {
        if (_entities.Remove(handle, out var entity)) entity.Destroy();
    }

    public void ClearCache() { }
}
