using System.Text;
using Client.Common.Containers;
using Engine.Objects;

namespace ZorvGame;

/// <summary>
/// The registry of entities by handle, with a small pool for each resource. A handle is never used twice. Main thread only.
/// </summary>
sealed class EntityMgr : ServerSingleton<EntityMgr>
{
    const int m_unitMaxCacheNums = 6;
    const float LongPoolSeconds = 3600;

    static int s_entityHandleId;

    /// <summary>The id of the battle object that a model shows, by the model's handle.</summary>
    public readonly Dictionary<int, long> m_entIdToObjId = [];

    readonly Dictionary<int, NewEntity> m_entityMap = [];
    readonly List<NewEntity> m_tempEntityList = [];

    /// <summary>The pooled entities by resource id, the oldest first.</summary>
    readonly Dictionary<int, List<NewEntity>> m_cacheEntityMap = [];

    public IEnumerable<NewEntity> Live => m_entityMap.Values;

    public IEnumerable<NewEntity> Pooled => m_cacheEntityMap.Values.SelectMany(static pool => pool);

    /// <summary>
    /// Returns the entity's handle, or 0 for a kind that can't be made. The callback never runs inside this call. It also runs if the load
    /// fails, and the entity then has no object; it never runs for a resource that the list doesn't know.
    /// </summary>
    public int CreateEntity(eEntityType type, EntityBaseInfo info, Action<NewEntity>? ready)
    {
        var handle = ++s_entityHandleId;
        var entity = TryGetEntityFromCache(type, info.m_resID);
        if (entity != null)
        {
            info.m_active = true;
            entity.Revive(handle, ready, info);
        }
        else
        {
            entity = Construct(type);
            if (entity == null)
            {
                Debuger.LogError("", "error eType：" + type);
                return 0;
            }
            entity.Load(handle, ready, type, info);
        }
        m_entityMap[handle] = entity;
        return handle;
    }

    public NewEntity? GetEnity(int handle) => m_entityMap.GetValueOrDefault(handle);

    /// <summary>0 if the handle is no creature's model.</summary>
    public long GetObjIdByEntityId(int handle) => m_entIdToObjId.GetValueOrDefault(handle);

    public uint GetEntitysNum() => (uint)m_entityMap.Count;

    /// <param name="bCache">The entity goes into the pool if it has loaded and there is room; otherwise it is destroyed.</param>
    public void RemoveEntity(int handle, bool bCache = true)
    {
        if (!m_entityMap.Remove(handle, out var entity)) return;
        m_entIdToObjId.Remove(handle);
        entity.OnRemoved();
        entity.m_hid = 0;
        if (!bCache || !PushToPool(entity)) entity.Destroy();
    }

    public void ClearCache()
    {
        foreach (var entity in Pooled) entity.Destroy();
        m_cacheEntityMap.Clear();
    }

    public override void Update(float fTime, float fDTime)
    {
        // A copy, because ready callbacks create and remove entities.
        m_tempEntityList.Clear();
        foreach (var entity in m_entityMap.Values) m_tempEntityList.Add(entity);
        foreach (var entity in m_tempEntityList)
            if (entity.m_hid != 0) entity.Update(fTime, fDTime);
        m_tempEntityList.Clear();

        foreach (var pool in m_cacheEntityMap.Values)
        {
            for (var i = pool.Count - 1; i >= 0; i--)
            {
                var entity = pool[i];
                entity.m_destoryTime -= fDTime;
                if (entity.m_destoryTime > 0) continue;
                entity.Destroy();
                pool.RemoveAt(i);
            }
        }
    }

    /// <summary>Forgets the live entities without destroying them.</summary>
    public override void Destroy() => m_entityMap.Clear();

    /// <summary>A debug text of the live entities.</summary>
    public string GetDynamicEntityInfo()
    {
        var text = new StringBuilder($" 数量[{m_entityMap.Count}]:\n");
        foreach (var (n, entity) in m_entityMap.Values.Index())
            text.Append($"{n}.{(entity.m_object.OrNull()?.Name ?? entity.m_entityInfo.m_resID + "(野对象)")}\n");
        return text.ToString();
    }

    /// <summary>A debug text of the pools.</summary>
    public string GetCahceEntityInfo() =>
        "\n" + string.Concat(m_cacheEntityMap.Values.Where(static pool => pool.Count > 0)
            .Select(static pool => $"个数：{pool.Count} 对象：{pool[0].m_object}\n"));

    static NewEntity? Construct(eEntityType type) => type switch
    {
        eEntityType.eNone => new NewEntity(),
        eEntityType.eBoneEntity => new BoneEntity(),
        eEntityType.eBattleEntity => new BattleEntity(),
        eEntityType.eSceneEntity => new SceneEntity(),
        eEntityType.eEffectEntity => new EffectEntity(),
        eEntityType.eSoundEntity => new SoundEntity(),
        _ => null,
    };

    /// <summary>Takes the oldest pooled entity of this kind. One whose object somebody else has destroyed is left to age out.</summary>
    NewEntity? TryGetEntityFromCache(eEntityType type, int resId)
    {
        if (!m_cacheEntityMap.TryGetValue(resId, out var pool)) return null;
        for (var i = 0; i < pool.Count; i++)
        {
            var entity = pool[i];
            if (entity.m_entityType != type || !entity.IsInited()) continue;
            pool.RemoveAt(i);
            return entity;
        }
        return null;
    }

    bool PushToPool(NewEntity entity)
    {
        // Entities that were requested by name alone all have the id 0, so they can't be told apart.
        var resId = entity.m_entityInfo.m_resID;
        if (!entity.IsInited() || resId == 0) return false;
        var pool = m_cacheEntityMap.GetOrCreate(resId);
        if (pool.Count >= m_unitMaxCacheNums) return false;
        entity.ClearBind();
        if (entity.IsLongLived) entity.m_destoryTime = LongPoolSeconds;
        else entity.Stop();
        entity.SetShow(false);
        pool.Add(entity);
        return true;
    }
}
