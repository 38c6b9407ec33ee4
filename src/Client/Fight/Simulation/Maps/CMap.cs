namespace ZorvGame;

/// <summary>The world of one battle: it holds the objects and steps them each logic frame, kind by kind.</summary>
partial class CMap
{
    readonly Dictionary<long, CObject>[] m_dicThings =
        [.. Enum.GetValues<EThingType>().Select(static _ => new Dictionary<long, CObject>())];

    /// <summary>
    /// Objects that have entered since the last step. They wait here so that no table changes while it is being enumerated.
    /// </summary>
    readonly List<CObject> m_addCacheObject = [];
    readonly List<CObject> m_destroyList = [];

    /// <summary>The handles of effects that end with the map.</summary>
    readonly List<int> m_effectEntity = [];

    bool _isDestroyed;

    public CMap() => Review = new BattleReview(this);

    /// <summary>The map's row in the map table.</summary>
    public int m_sceneId { get; init; }

    /// <summary>The id by which monsters are scaled; every start passes the same as m_sceneId.</summary>
    public int m_typeId { get; init; }

    /// <summary>The map's uid; null for the main battle.</summary>
    public long? MapId { get; init; }
    public GameServerManager ServerManager { get; init; } = null!;

    /// <summary>The difficulty from the start record.</summary>
    public int m_NormalId { get; set; } = 1;

    /// <summary>The result that the battle would have if it ended now.</summary>
    public bool IsWinGame { get; set; }

    /// <summary>The real boss that was first hit by the hero with the highest battle level.</summary>
    public CMonster? CurrentBoss { get; set; }

    public BattleReview Review { get; }

    /// <summary>Whether this is a city map, which runs beside the main battle and has no level.</summary>
    public virtual bool IsSlgMap() => false;

    public virtual bool IsAutoSkill() => false;

    public virtual bool IsCardMap() => false;

    public int GetBeginFrame() => 1;

    /// <summary>The objects of a kind that the map steps, by uid and in the order of their steps.</summary>
    public Dictionary<long, CObject> GetObjList(EThingType kind) => m_dicThings[(int)kind];

    /// <summary>Puts an object on the map. It is in its registry and zone at once, and takes its first step in the next frame.</summary>
    public virtual bool Enter(CObject obj)
    {
        obj.Map = this;
        if (!obj.CreateRenderInterface()) return false;
        obj.EnterScene(this);
        m_addCacheObject.Add(obj);
        return true;
    }

    /// <summary>Takes an object off the map and out of its registry, which destroys it.</summary>
    public bool Leave(CObject? obj)
    {
        if (obj == null) return false;
        if (!GetObjList(obj.GetClassId()).Remove(obj.GetId())) m_addCacheObject.Remove(obj);
        obj.LeaveScene(this);
        return true;
    }

    public virtual void EnterFrame(int frameIndex)
    {
        foreach (var obj in m_addCacheObject) GetObjList(obj.GetClassId())[obj.GetId()] = obj;
        m_addCacheObject.Clear();

        m_destroyList.Clear();
        foreach (var table in m_dicThings)
        {
            foreach (var obj in table.Values)
                if (!obj.EnterFrame(frameIndex)) m_destroyList.Add(obj);
        }

        // A listener of some event of this step may have left the battle.
        if (_isDestroyed) return;
        foreach (var obj in m_destroyList) Leave(obj);
        if (IsSlgMap()) return;
        TickLevel();
        Review.Look(frameIndex);
    }

    public void AddEffectLst(int effectHandle)
    {
        if (effectHandle != 0) m_effectEntity.Add(effectHandle);
    }

    /// <summary>Takes all objects off the map and ends its effects, its scene and its level.</summary>
    public virtual bool Destroy()
    {
        _isDestroyed = true;
        foreach (var obj in m_dicThings.SelectMany(static table => table.Values).Concat(m_addCacheObject).ToArray()) Leave(obj);
        foreach (var handle in m_effectEntity) BattleOutput.Views.DestroyEffect(handle);
        m_effectEntity.Clear();
        m_MtScene?.DoCmd(CmdFspMtBaseDestory.Shared);
        ClearSpawn();
        return true;
    }
}
