namespace ZorvGame;

/// <summary>
/// The registry of monsters, with queries and commands for all of them. A dead monster stays until its body leaves.
/// Methods without a map id work on the main battle.
/// </summary>
static class CMonsterMgr
{
    public const long NoSelection = -1;

    static readonly ThingRegistry<CMonster> m_dicMonster = new();
    static readonly PerMap<Progress> s_progress = new();

    public static long GenerateUid(long? mapId = null) => ++s_progress[mapId].LastUid;

    /// <summary>A new monster that is not registered until it enters a map. Null, with an error, if it has no row.</summary>
    public static CMonster? Create(int monsterId, long? mapId = null, MonsterCSV? row = null)
    {
        row ??= FindRow(monsterId);
        if (row == null) return null;
        var uid = GenerateUid(mapId);
        return Get(uid, mapId) ?? new CMonster(monsterId, uid, row, mapId);
    }

    /// <summary>The main battle's monster of this uid, or else a new one with it.</summary>
    public static CMonster? CreateWithUid(int monsterId, long uid) =>
        Get(uid) ?? (FindRow(monsterId) is { } row ? new CMonster(monsterId, uid, row) : null);

    public static void Add(long uid, CMonster monster, long? mapId = null) => m_dicMonster.Add(uid, monster, mapId);

    public static void Remove(long uid, long? mapId = null) => m_dicMonster.Remove(uid, mapId);

    /// <summary>Destroys a map's monsters. Only the main battle's uids start at 1 again.</summary>
    public static void CleanUp(long? mapId = null)
    {
        m_dicMonster.CleanUp(mapId);
        if (mapId == null) s_progress[null].LastUid = 0;
    }

    /// <summary>Resets a map's uid counter, wave and selection for a new battle.</summary>
    public static void ForgetProgress(long? mapId) => s_progress.Drop(mapId);

    public static CMonster? Get(long uid, long? mapId = null) => m_dicMonster.Get(uid, mapId);

    /// <summary>All monsters, living and dead. A death can add monsters, so never kill one while enumerating this.</summary>
    public static Dictionary<long, CMonster>.ValueCollection All(long? mapId = null) => m_dicMonster.All(mapId);

    public static Dictionary<long, CMonster>? GetMonsterDic(long? mapId = null) => m_dicMonster.Table(mapId);

    /// <summary>The first real boss, even a dead one.</summary>
    public static CMonster? GetBoss(long? mapId = null) => First(mapId, 0, static (monster, _) => monster.IsRealBoss());

    public static CMonster? GetMonster(int monsterId, long? mapId = null) =>
        First(mapId, monsterId, static (monster, id) => monster.GetMonsterID() == id);

    public static List<CMonster> GetMonsters(int monsterId, long? mapId = null) =>
        [.. All(mapId).Where(monster => monster.GetMonsterID() == monsterId)];

    // The conditions of a level. Except for drums and chests, they look for a living monster for which IsCanKill is true.

    /// <summary>Only a monster whose AI is running counts here.</summary>
    public static bool IsExistMonster() => Exists(0, static (monster, _) => Counts(monster) && monster.HasRunningAi);

    public static bool IsExistNormalMonster() => Exists(0, static (monster, _) => Counts(monster) && !monster.IsBoss());

    public static bool IsExistOilDrun() => Exists(0, static (monster, _) => !monster.IsDie() && monster.IsOilDrum());

    public static bool IsExistTreasureChest() => Exists(0, static (monster, _) => !monster.IsDie() && monster.IsTreasureChest());

    public static bool IsExistMonsterByUId(long uid) => Get(uid) is { } monster && Counts(monster);

    public static bool IsExistMonsterByCamp(int camp) => Exists(camp, static (monster, id) => Counts(monster) && monster.getCampId() == id);

    public static bool IsExistMonsterByGroupId(int groupId) =>
        Exists(groupId, static (monster, id) => monster.SpawnGroupId == id && Counts(monster));

    public static bool IsExistMonsterByShotId(int shotId) =>
        Exists(shotId, static (monster, id) => monster.ShotId == id && Counts(monster));

    public static bool IsExistMonsterByMonsterId(int monsterId) =>
        Exists(monsterId, static (monster, id) => monster.GetMonsterID() == id && Counts(monster));

    public static void StopBossAI(bool stop, long? mapId = null)
    {
        foreach (var monster in All(mapId))
            if (monster.IsBoss()) monster.m_AiMonster?.IsPause = stop;
    }

    public static void StopAllMonsters(long? mapId = null)
    {
        foreach (var monster in All(mapId))
        {
            if (monster.IsDie()) continue;
            monster.StopMove();
            monster.m_AiMonster?.IsPause = true;
        }
    }

    public static void StopMoveByCamp(int camp)
    {
        foreach (var monster in All())
            if (!monster.IsDie() && monster.getCampId() == camp) monster.StopMove();
    }

    public static void PauseMonsterAiByType(bool pause, int aiId)
    {
        foreach (var monster in All())
            if (!monster.IsDie() && monster.GetAiId() == aiId) monster.m_AiMonster?.IsPause = pause;
    }

    public static void PauseMonsterAiByShot(bool pause, int shotId)
    {
        foreach (var monster in All())
            if (!monster.IsDie() && monster.ShotId == shotId) monster.m_AiMonster?.IsPause = pause;
    }

    /// <summary>Wakes the monsters of one AI whose wave has come, and pauses its others.</summary>
    public static void RefreshMonsterAI(int aiId)
    {
        foreach (var monster in All())
            if (monster.GetAiId() == aiId) WakeByWave(monster, GetCurWaveId());
    }

    public static int GetCurWaveId(long? mapId = null) => s_progress.Find(mapId)?.WaveId ?? 0;

    /// <summary>Wakes all monsters whose wave has come, pauses the others, and kills the shield monsters.</summary>
    public static void SetCurWaveId(int waveId, long? mapId = null)
    {
        s_progress[mapId].WaveId = waveId;
        foreach (var monster in All(mapId)) WakeByWave(monster, waveId);
        ClearShieldInScene(mapId);
    }

    public static void ClearShieldInScene(long? mapId = null)
    {
        if (GetMonster(BattleIds.ShieldMonster, mapId) == null) return;
        foreach (var shield in GetMonsters(BattleIds.ShieldMonster, mapId))
            if (!shield.IsDie()) shield.KillSelf();
    }

    public static void SetBorn(bool born)
    {
        foreach (var monster in All())
        {
            if (!monster.IsDie() && monster.GetMonsterType() == eMonsterType.MONSTER_TYPE_MONSTER && monster.m_mtBase is { } view)
                BattleOutput.Views.SetBool(view, "born", born);
        }
    }

    public static void SetDoorOpen(int monsterId)
    {
        foreach (var monster in All())
        {
            if (!monster.IsDie() && monster.GetMonsterID() == monsterId && monster.m_mtBase is { } view)
                BattleOutput.Views.PlayAnima(view, BattleIds.OpeningAnimation);
        }
    }

    /// <summary>The uid of the monster that the player has locked on to, or NoSelection.</summary>
    public static long GetSelectedMonster(long? mapId = null) => s_progress.Find(mapId)?.Selected ?? NoSelection;

    /// <summary>Locks on to a monster, and tells the heroes' AI to go for it.</summary>
    public static void SetSelectMonster(long uid, long? mapId = null)
    {
        var previous = GetSelectedMonster(mapId);
        s_progress[mapId].Selected = uid;
        Get(previous, mapId)?.SetCanFocus(false);
        if (Get(uid, mapId) is { } monster && Counts(monster)) monster.SetCanFocus(true);
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.PlayerAIReScan, Boxed.Of(uid), mapId);
    }

    static MonsterCSV? FindRow(int monsterId)
    {
        var row = BattleTables.Monster(monsterId);
        if (row == null) BattleLog.Error($"Monster {monsterId} is not made: it has no row in CsvMonsterCfg");
        return row;
    }

    static bool Counts(CMonster monster) => !monster.IsDie() && monster.IsCanKill();

    static void WakeByWave(CMonster monster, int waveId)
    {
        if (!monster.IsDie()) monster.m_AiMonster?.IsPause = waveId < monster.m_waveId;
    }

    static bool Exists(int key, Func<CMonster, int, bool> matches) => First(null, key, matches) != null;

    /// <summary>The first monster that matches. The predicate gets the key as an argument, so that callers allocate no closure.</summary>
    static CMonster? First(long? mapId, int key, Func<CMonster, int, bool> matches)
    {
        foreach (var monster in All(mapId))
            if (matches(monster, key)) return monster;
        return null;
    }

    sealed class Progress
    {
        public long LastUid;
        public int WaveId;
        public long Selected = NoSelection;
    }
}
