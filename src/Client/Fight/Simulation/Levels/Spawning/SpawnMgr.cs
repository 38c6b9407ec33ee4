using System.Numerics;
using Client.Common.Containers;

namespace ZorvGame;

/// <summary>Brings a level's monsters onto the map, singly or in groups. A group belongs to the shot that started it.</summary>
sealed class SpawnMgr : ServerSingleton<SpawnMgr>
{
    /// <summary>How far from its point a spawner with an area may place a monster, in logic units.</summary>
    const int AreaDepth = 3;

    readonly Dictionary<int, List<SpawnGroup>> shotGroupsDic = [];
    readonly List<SpawnGroup> waitRemoveGroups = [];

    /// <summary>The groups of the present step. Their callbacks may start and end others.</summary>
    readonly List<SpawnGroup> _stepped = [];

    /// <summary>All groups, in the order in which they are stepped.</summary>
    public IEnumerable<SpawnGroup> Groups => shotGroupsDic.Values.SelectMany(static groups => groups);

    /// <summary>
    /// The point is in world units; the zero point with facing 0 stands for the row's own. Null, with an error, if nothing was made.
    /// </summary>
    public static CMonster? SpawnMonsterByType(SpawnMonsterInfo info, SpawnType type, Vector3 pos = default, int dir = 0)
    {
        var monster = type switch
        {
            SpawnType.PoliceCar => SpawnPoliceCar(info, pos, dir),
            SpawnType.Monster or SpawnType.OilDrum or SpawnType.TreasureChest => SpawnMonster(info, pos, dir),
            _ => null,
        };
        if (monster == null) Debuger.LogError("SpawnMgr", "生成怪物错误 spawn type={0}", (int)type);
        return monster;
    }

    public static CMonster? SpawnMonster(SpawnMonsterInfo info, Vector3 pos, int dir)
    {
        if (FindRow(info.StageId, info.SpawnId) is not { } row || CMapMgr.Get() is not { } map) return null;
        // The squared length is written out, because the library's function may round differently from machine to machine.
        if (dir == 0 && pos.X * pos.X + pos.Y * pos.Y + pos.Z * pos.Z < 1e-10f)
        {
            pos = row.RefreshPos;
            dir = row.Dir;
        }
        return row.SpawnArea > 0
            ? map.CreateAreaMonster(row.MonsterId, CMap.WorldPosToLogic(pos), dir, AreaDepth, info)
            : map.CreateMonster(row.MonsterId, CMap.WorldPosToLogic(pos), dir, length: CMonster.SpawnedSize, width: CMonster.SpawnedSize,
                spawnInfo: info);
    }

    public static CMonster? SpawnPoliceCar(SpawnMonsterInfo info, Vector3 pos, int dir)
    {
        var car = SpawnMonster(info, pos, dir);
        car?.PatrolEndEvent = car.OnPatrolEnd;
        return car;
    }

    /// <summary>Null, with an error, if the stage has no such spawner.</summary>
    public static MonsterSpawnerCSV? FindRow(int stageId, int spawnId)
    {
        var row = BattleTables.Spawner(stageId, spawnId);
        if (row == null) BattleLog.Error($"Stage {stageId} has no spawner {spawnId} in CsvMonsterSpawnerCfg, so nothing is spawned");
        return row;
    }

    /// <summary>Starts a group. Null if its row is missing; the callback is then not called.</summary>
    public SpawnGroup? SpawnGroup(SpawnMonsterGroupInfo info, Action<int>? onComplete, Action<CCreature?>? onSpawn = null) =>
        Started(CreateGroup(info, onComplete, onSpawn));

    public SpawnGroup? SpawnExpeditionGroup(SpawnMonsterGroupInfo info, Action<int>? onComplete, Action<CCreature?>? onSpawn = null) =>
        Started(CreateExpeditionGroup(info, onComplete, onSpawn));

    public void SpawnGroupByPos(SpawnMonsterGroupInfo info, Vector3 pos, int dir, Action<int>? onComplete) =>
        SpawnGroup(info, onComplete)?.SetPosition(pos, dir);

    public SpawnGroup? CreateGroup(SpawnMonsterGroupInfo info, Action<int>? onComplete, Action<CCreature?>? onSpawn)
    {
        if (FindRow(info.StageId, info.SpawnId) is not { } row) return null;
        var group = AddGroup(info, onComplete, onSpawn);
        group.OnInit(row);
        return group;
    }

    public SpawnGroup? CreateExpeditionGroup(SpawnMonsterGroupInfo info, Action<int>? onComplete, Action<CCreature?>? onSpawn)
    {
        if (ExpeditionConfigHelper.GetSpawnData(info.StageId, info.SpawnId) is not { } row) return null;
        var group = AddGroup(info, onComplete, onSpawn);
        group.InitWithExpeditionMapStrengthData(row);
        return group;
    }

    public void Tick()
    {
        for (var i = 0; i < waitRemoveGroups.Count; i++) DestoryGroup(waitRemoveGroups[i]);
        waitRemoveGroups.Clear();
        _stepped.Clear();               // here, because a callback may have thrown in the step before
        foreach (var groups in shotGroupsDic.Values) _stepped.AddRange(groups);
        foreach (var group in _stepped)
            if (shotGroupsDic.TryGetValue(group.ShotId, out var groups) && groups.Contains(group)) group.Update();
    }

    /// <summary>The group is destroyed at the next step.</summary>
    public void AddDeleteGroup(SpawnGroup group)
    {
        if (waitRemoveGroups.Contains(group)) Debuger.LogError("Spawner", "AddDeleteGroup is repeat！！！");
        else waitRemoveGroups.Add(group);
    }

    public void DestoryGroup(SpawnGroup group)
    {
        group.ReportEnd();
        if (shotGroupsDic.TryGetValue(group.ShotId, out var groups) && groups.Remove(group) && groups.Count == 0)
            shotGroupsDic.Remove(group.ShotId);
    }

    public bool IsExistGroup() => shotGroupsDic.Count > 0;

    public bool IsExistGroupInShot(int shotId) => shotGroupsDic.ContainsKey(shotId);

    public bool IsExistGroupById(int groupId) => Groups.Any(group => group.Id == groupId);

    public bool IsExistGroupByGamp(int camp) => Groups.Any(group => group.CampType == camp);

    public bool IsExistGroupInShotAndCamp(int shotId, int camp) => Groups.Any(group => group.ShotId == shotId && group.CampType == camp);

    public bool IsExistGroupByShotAndGroupAndCamp(int shotId, int groupId, int camp) =>
        Groups.Any(group => group.ShotId == shotId && group.Id == groupId && group.CampType == camp);

    public void UnSpawnMonsterGroupByShot(int shotId) =>
        waitRemoveGroups.AddRange([.. Groups.Where(group => group.ShotId == shotId).Except(waitRemoveGroups)]);

    public void UnSpawnMonsterByShot(int shotId) => Kill(CMonsterMgr.All().Where(monster => monster.ShotId == shotId));

    /// <summary>Ends all groups at once, and calls their completion callbacks.</summary>
    public void ClearAllGrounp()
    {
        foreach (var group in Groups.ToArray()) group.ReportEnd();
        DropGroups();
    }

    /// <summary>Forgets all groups without calling their callbacks, for a new battle.</summary>
    public void DropGroups()
    {
        waitRemoveGroups.Clear();
        shotGroupsDic.Clear();
    }

    /// <summary>Kills all monsters that count for the level's conditions (IsCanKill), and the police cars.</summary>
    public void ClearAllMonster() => Kill(CMonsterMgr.All());

    public void ClearData()
    {
        ClearAllGrounp();
        ClearAllMonster();
    }

    static void Kill(IEnumerable<CMonster> candidates)
    {
        foreach (var monster in candidates.Where(static monster => monster.IsCanKill() || monster.IsPoliceCar()).ToArray())
            if (!monster.IsDie()) monster.KillSelf();
    }

    static SpawnGroup? Started(SpawnGroup? group)
    {
        group?.Start();
        return group;
    }

    SpawnGroup AddGroup(SpawnMonsterGroupInfo info, Action<int>? onComplete, Action<CCreature?>? onSpawn)
    {
        var group = new SpawnGroup(info, onComplete, onSpawn);
        shotGroupsDic.GetOrCreate(info.ShotId).Add(group);
        return group;
    }
}
