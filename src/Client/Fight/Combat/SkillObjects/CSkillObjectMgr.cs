namespace ZorvGame;

/// <summary>The registry of skill objects, and their pools.</summary>
static class CSkillObjectMgr
{
    static readonly ThingRegistry<CSkillObjectBase> m_dicSkillObjectBase = new();
    static readonly Dictionary<long, long> m_mapDicUid = [];

    /// <summary>The pools, indexed by eSkillLogic.</summary>
    static readonly BattlePool<CSkillObjectBase>[] s_pools =
    [
        new(static () => new CSkillObjectBase()),
        new(static () => new CSkillObjectFly()),
        new(static () => new CSkillObjectFlyDelay()),
        new(static () => new CSkillObjectBarrier()),
        new(static () => new CSkillObjectFlyReach()),
    ];

    static long m_uid;

    /// <summary>
    /// Puts the objects of a cast on the caster's map, as the skill's row and its show say. Returns the one on which the cast's hits
    /// are shown; barriers, thrown bullets and curves have none.
    /// </summary>
    public static CSkillObjectBase? CreateSkillObject(CViewObject view, SkillCsvInfo row, CCreature caster, Vector2d pos, Vector2d dir)
    {
        ChangeUid(caster.MapID);
        return BattleTables.SkillShow(row.ShowId) is { } show ? new SkillObjectFactory(view, row, show, caster, pos, dir).Create() : null;
    }

    /// <summary>The registered object of this uid, or else a fresh one that is not registered yet.</summary>
    public static CSkillObjectBase Create(eSkillLogic kind, long uid, long? mapId = null) =>
        Get(uid, mapId) ?? CSkillObjectBase.Rent(s_pools[(int)kind], uid, mapId);

    /// <summary>Advances a uid counter: that of the main battle by 1, that of a map by 2.</summary>
    public static void ChangeUid(long? mapId)
    {
        if (mapId is { } key) m_mapDicUid[key] = Math.Max(GetUid(key), 0) + 2;
        else m_uid++;
    }

    /// <summary>-1 for a map that has made no object yet.</summary>
    public static long GetUid(long? mapId) => mapId is { } key ? m_mapDicUid.GetValueOrDefault(key, -1) : m_uid;

    public static void Add(long uid, CSkillObjectBase skillObject, long? mapId = null) => m_dicSkillObjectBase.Add(uid, skillObject, mapId);

    public static void Remove(long uid, long? mapId = null) => m_dicSkillObjectBase.Remove(uid, mapId);

    public static CSkillObjectBase? Get(long uid, long? mapId = null) => m_dicSkillObjectBase.Get(uid, mapId);

    public static Dictionary<long, CSkillObjectBase>.ValueCollection All(long? mapId = null) => m_dicSkillObjectBase.All(mapId);

    /// <summary>Replaces the list's content with the objects of the main battle whose owner is an enemy of the creature.</summary>
    public static void GetEnemySkillObj(CCreature creature, List<CSkillObjectBase> list)
    {
        list.Clear();
        foreach (var skillObject in All())
            if (creature.isEnemy(skillObject.GetOwner())) list.Add(skillObject);
    }

    public static void CleanUp(long? mapId = null)
    {
        m_dicSkillObjectBase.CleanUp(mapId);
        if (mapId is { } key) m_mapDicUid.Remove(key);
        else m_uid = 0;
    }
}
