namespace ZorvGame;

/// <summary>The registry of skill objects.</summary>
static class CSkillObjectMgr
{
    static readonly ThingRegistry<CSkillObjectBase> m_dicSkillObjectBase = new();

    public static void Add(long uid, CSkillObjectBase skillObject, long? mapId = null) => m_dicSkillObjectBase.Add(uid, skillObject, mapId);

    public static void Remove(long uid, long? mapId = null) => m_dicSkillObjectBase.Remove(uid, mapId);

    public static CSkillObjectBase? Get(long uid, long? mapId = null) => m_dicSkillObjectBase.Get(uid, mapId);

    public static void CleanUp(long? mapId = null) => m_dicSkillObjectBase.CleanUp(mapId);
}
