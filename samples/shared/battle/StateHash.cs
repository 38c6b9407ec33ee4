/*
 * Walks from the battle's context over the level to each object on the map and folds the values it
 * meets into one 64-bit number. Now makes a fresh instance for each call, AddObject branches by
 * type into creatures and skill objects, and all values end in the Add overload for long. The
 * result depends on the order of the values, so the walk must be the same in both runs that are
 * compared. It only reads the battle's state.
 */
using ZorvGame;

namespace Samples;

/// <summary>A digest of all that decides how a battle goes on. Two runs of a battle are the same if it is equal in every frame.</summary>
sealed class StateHash
{
    // 64-bit FNV-1a, which gives the same value in every process.
    const ulong Offset = 14695981039346656037, Prime = 1099511628211;

    ulong _value = Offset;

    /// <summary>The hash of the main battle as it stands.</summary>
    public static ulong Now()
    {
        var hash = new StateHash();
        var battle = GameServerManager.Instance.Context;
        // The count of random draws reveals a run that drew once more or less, even before any
        // object differs.
        hash.Add(battle.currentFrameIndex, battle.RandomDraws, battle.random.Seed);
        // Without a map the hash covers only the three numbers above.
        if (CMapMgr.Get() is not { } map) return hash._value;
        hash.AddLevel();
        // Objects are taken kind by kind, in the order of each list, so a different order gives a
        // different hash.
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

    void AddSkills(CCreature creature)
    {
        foreach (var cooldown in creature.Cooldowns) Add(cooldown.id, cooldown.tm, cooldown.sframeIndex);
        var action = creature.m_actionParams;
        Add(action.m_skillId, action.m_continuance, action.m_interval, action.m_intervalElapsed);
        foreach (var impact in creature.ImpactGetImpactList()) AddImpact(impact);
        Add(creature.CurTauntId);
        foreach (var taunt in creature.Taunts) Add(taunt.UID, taunt.PreFrame, taunt.CurTaunt);
        if (creature is CPlayer hero) Add(hero.useBulletCount);
        // No target is hashed as -1, which keeps it apart from a target with id 0.
        if (creature is CMasterPlayer master) Add(master.m_target?.GetId() ?? -1);
    }

    void AddImpact(CImpact impact)
    {
        Add(impact.m_typeId, impact.m_serialNo, impact.m_skillId, impact.m_skillDataId, (int)impact.m_casterType, impact.m_casterId);
        Add(impact.m_continuance, impact.m_continuanceElapsed, impact.m_intervalElapsed);
        Add(impact.IsFadeOut(), impact.IsCriticalHit(), impact._miss);
        foreach (var value in impact.m_ownParams) Add(value);
    }

    void AddSkillObject(CSkillObjectBase skillObject)
    {
        var times = skillObject.Times;
        Add(skillObject.m_skillId, (int)skillObject.m_ownerType, skillObject.m_ownerId, skillObject.m_beginFrameIndex, times.Begin,
            times.End, times.Live);
    }

    void AddLevel()
    {
        var shots = GameShotMgr.Instance;
        // No current shot is hashed as state 0.
        Add(shots.GetCurShotID(), (int)(shots.curShot?.State ?? 0));
        Add(shots.WaitTrigger);
        foreach (var group in SpawnMgr.Instance.Groups)
            Add(group.Id, group.ShotId, group.SpawnNumber, group.curTime, group.isStart ? 1 : 0);
    }

    void AddAi(CAiCreature ai)
    {
        Add((int)ai.State, ai.mCurEnemyId);
        Add(ai.IsPause);
        if (ai is CAiMonster monster) Add(monster._skillSeqIndex, monster._triggerRage ? 1 : 0);
        // A null destination adds nothing; a set one adds its x and y.
        if (ai is CAiMasterPlayer { mForceMoveToPos: { } point }) Add(point);
    }

    void Add(params ReadOnlySpan<long> values)
    {
        // Each value goes in as eight bytes, lowest first: 1 gives the byte 1 and then seven
        // zeros. A zero byte still multiplies the hash, so adding 0 changes it as well. The
        // product keeps its low 64 bits.
        foreach (var value in values)
            for (var shift = 0; shift < 64; shift += 8) _value = (_value ^ (byte)(value >> shift)) * Prime;
    }

    void Add(params ReadOnlySpan<Vector2d> vectors)
    {
        foreach (var vector in vectors) Add(vector.x, vector.y);
    }

    void Add(params ReadOnlySpan<bool> flags)
    {
        // Each flag takes a full value of 1 or 0, so its place among the others counts.
        foreach (var flag in flags) Add(flag ? 1 : 0);
    }
}
