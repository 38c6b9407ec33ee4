using ZorvGame;

namespace Samples;

/// <summary>A digest of all that decides how a battle goes on. Two runs of a battle are the same if it is equal in every frame.</summary>
sealed partial class StateHash
{
    // 64-bit FNV-1a, which gives the same value in every process.
    const ulong Offset = 14695981039346656037, Prime = 1099511628211;

    ulong _value = Offset;

    /// <summary>The hash of the main battle as it stands.</summary>
    public static ulong Now()
    {
        var hash = new StateHash();
        var battle = GameServerManager.Instance.Context;
        hash.Add(battle.currentFrameIndex, battle.RandomDraws, battle.random.Seed);
        if (CMapMgr.Get() is not { } map) return hash._value;
        hash.AddLevel();
        foreach (var kind in Enum.GetValues<EThingType>())
            foreach (var obj in map.GetObjList(kind).Values) hash.AddObject(obj);
        return hash._value;
    }

    void AddObject(CObject obj)
    {
        Add((int)obj.GetClassId(), obj.GetId(), obj.m_moveSpeed, obj.m_moveGap, obj.m_moveSkillId, obj.m_from);
        Add(obj.m_curPos, obj.m_dirPos, obj.m_movedirPos, obj.m_moveTarget, obj.m_lastDirPos);
        Add(obj.m_beginMove, obj.m_isBarrier);
        if (obj is CCreature creature) AddCreature(creature);
        if (obj is CSkillObjectBase skillObject) AddSkillObject(skillObject);
    }

    void AddCreature(CCreature creature)
    {
        foreach (var value in creature.BaseValues) Add(value);
        foreach (var bonus in creature.Bonuses) Add(bonus);
        Add(creature.GetActionTime(), (int)creature.m_creatueLogic);
        Add(creature.m_creatueLogicStopped);
        AddSkills(creature);
        if (creature.Ai is { } ai) AddAi(ai);
    }

    void Add(params ReadOnlySpan<long> values)
    {
        foreach (var value in values)
            for (var shift = 0; shift < 64; shift += 8) _value = (_value ^ (byte)(value >> shift)) * Prime;
    }

    void Add(params ReadOnlySpan<Vector2d> vectors)
    {
        foreach (var vector in vectors) Add(vector.x, vector.y);
    }

    void Add(params ReadOnlySpan<bool> flags)
    {
        foreach (var flag in flags) Add(flag ? 1 : 0);
    }
}
