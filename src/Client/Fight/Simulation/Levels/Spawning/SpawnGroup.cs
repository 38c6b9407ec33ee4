using System.Numerics;

namespace ZorvGame;

/// <summary>Spawns a number of monsters of one kind: the first after a delay, the others at an interval.</summary>
sealed class SpawnGroup(SpawnMonsterGroupInfo info, Action<int>? onComplete, Action<CCreature?>? onSpawn)
{
    public readonly int SerialEventId = info.SerialEventId, ShotId = info.ShotId, StageId = info.StageId;

    /// <summary>The id of the spawner row, or the GUID of an expedition's strength row.</summary>
    public int Id;

    public int EntityNumber, SpawnNumber;

    // In milliseconds.
    public int SpawnDelay, SpawnInterval, curTime;

    /// <summary>In world units.</summary>
    public Vector3 RefreshPos;

    public int Dir;

    /// <summary>The group spawns only while none of its monsters lives.</summary>
    public bool IsSingle;

    public bool PauseAI;
    public int CampType;
    public SpawnType SpawnType;

    /// <summary>The delay is over.</summary>
    public bool isStart;

    /// <summary>Null unless this is a group of an expedition.</summary>
    public ExpeditionMapStrengthData? expeditionMapStrengthData;

    Action<int>? OnComplete = onComplete;

    public int RemainSpawnNumber => EntityNumber - SpawnNumber;

    /// <summary>The record that the group's monsters carry.</summary>
    public SpawnMonsterInfo MonsterInfo => new(Id, StageId, ShotId, PauseAi: PauseAI);

    public void OnInit(MonsterSpawnerCSV row)
    {
        Id = row.Id;
        EntityNumber = row.MonsterNumber;
        SpawnDelay = row.SpawnDelay;
        SpawnInterval = row.SpawnInterval;
        IsSingle = row.IsSingle;
        PauseAI = row.IsPauseAi;
        SpawnType = (SpawnType)row.SpawnType;
        CampType = BattleTables.Monster(row.MonsterId)?.lCamp ?? CCreature.NoSide;
        SetPosition(row.RefreshPos, row.Dir);
    }

    public void InitWithExpeditionMapStrengthData(ExpeditionMapStrengthData row)
    {
        Id = row.GUID;
        EntityNumber = row.SpawnCount;
        SpawnDelay = row.SpawnDelay;
        SpawnInterval = row.SpawnInterval;
        IsSingle = row.IsSingle;
        PauseAI = row.IsPauseAi;
        CampType = CCreature.EnemySide;
        expeditionMapStrengthData = row;
    }

    public void SetPosition(Vector3 pos, int dir)
    {
        RefreshPos = pos;
        Dir = dir;
    }

    public void Start()
    {
        isStart = RemainSpawnNumber <= 0;
        curTime = -1;
        if (isStart) End();
        else CFrameTimeMgr.Instance.RegisterEvent(SpawnDelay, () => isStart = true);
    }

    public void StartSafely()
    {
        if (!isStart) Start();
    }

    public bool IsCanSpawn() => !IsSingle || !CMonsterMgr.IsExistMonsterByGroupId(Id);

    public void Update()
    {
        if (!isStart) return;
        if (RemainSpawnNumber <= 0)
        {
            End();
            return;
        }
        curTime -= EGameFSP.clientFrameMsTime;
        if (curTime < 0 && IsCanSpawn()) Spawn();
    }

    /// <summary>Calls the completion callback, but only once: a shot counts these calls to know when all its groups have ended.</summary>
    public void ReportEnd()
    {
        var callback = OnComplete;
        OnComplete = null;
        callback?.Invoke(SerialEventId);
    }

    void Spawn()
    {
        var monster = expeditionMapStrengthData != null
            ? ExpeditionMonsterFactory.CreateMonsterWithSpawnGroup(this)
            : SpawnMgr.SpawnMonsterByType(MonsterInfo, SpawnType, RefreshPos, Dir);
        monster?.SetPropNum(CreatureProp.CREATURE_PROPID_REALCAMP, CampType);
        SpawnNumber++;
        curTime = SpawnInterval;
        onSpawn?.Invoke(monster);
    }

    void End()
    {
        SpawnMgr.Instance.AddDeleteGroup(this);
        ReportEnd();
    }
}
