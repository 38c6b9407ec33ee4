namespace ZorvGame;

// The monsters that a map makes.
partial class CMap
{
    /// <summary>
    /// Makes a monster and puts it on the map; one with a patrol route starts at the route's first point. The facing is in degrees.
    /// A given row replaces that of the monster table. Null, with an error, if there is no row.
    /// </summary>
    public CMonster? CreateMonster(
        int monsterId, Vector2d pos, int dir, int bornAnimId = 0, Action<CMonster>? onViewLoaded = null,
        float length = 0, float width = 0, SpawnMonsterInfo spawnInfo = default, int waveId = 0, MonsterCSV? row = null)
    {
        if (PrepareMonster(monsterId, pos, dir, spawnInfo, row) is not { } monster) return null;
        monster.m_len = FixedMath.Create(length);
        monster.m_width = FixedMath.Create(width);
        monster.m_BornAnimId = bornAnimId;
        monster.onViewLoadEvent = onViewLoaded;
        monster.m_waveId = waveId;
        if (monster.m_PatrolId > 0)
        {
            if (BattleTables.Point(m_sceneId, monster.m_PatrolId, 1) is { } first) monster.m_curPos = first.Point;
            else Debuger.LogError("CMonster", "怪物{0}配置了巡逻Id{1} 但并没有路线", monsterId, monster.m_PatrolId);
        }
        Enter(monster);
        return monster;
    }

    /// <summary>Makes a monster at a random free point within depth units. Null if none is found.</summary>
    public CMonster? CreateAreaMonster(int monsterId, Vector2d pos, int dir, int depth, SpawnMonsterInfo spawnInfo)
    {
        if (!findRandomPos(ref pos, depth) || PrepareMonster(monsterId, pos, dir, spawnInfo) is not { } monster) return null;
        Enter(monster);
        return monster;
    }

    /// <summary>Makes a monster that a timeline places. In an expedition, the strength table may override its numbers.</summary>
    public CMonster? CreateTimelineMonster(
        int monsterId, Vector2d pos, int dir, int bornAnimId = 0, Action<CMonster>? onViewLoaded = null,
        float length = 0, float width = 0, SpawnMonsterInfo spawnInfo = default, int waveId = 0)
    {
        var row = BattleTables.Monster(monsterId);
        var strength = ExpeditionMgr.IsRunning() && row is { lCamp: not CCreature.NoSide }
            ? ExpeditionConfigHelper.GetExpeditionOverwriteStrengthData(ExpeditionInfo.GetStrengthID(MapId), monsterId)
            : null;
        var monster = CreateMonster(monsterId, pos, dir, bornAnimId, onViewLoaded, length, width, spawnInfo, waveId,
            strength?.ApplyTo(row!));
        if (strength != null) monster?.m_BattleLV = strength.BattleLV;
        return monster;
    }

    /// <summary>
    /// A monster with its numbers, its place and its row's size, ready to enter. Null, with an error, if there is no row.
    /// </summary>
    public CMonster? PrepareMonster(int monsterId, Vector2d pos, int dir, SpawnMonsterInfo spawnInfo = default, MonsterCSV? row = null)
    {
        if (CMonsterMgr.Create(monsterId, MapId, row) is not { } monster) return null;
        monster.Map = this;
        monster.SetPublicPropList();
        monster.m_curPos = pos;
        monster.m_DefaultPos = pos;
        monster.m_dirPos = Vector2d.FromHeading(dir);
        monster.m_len = FixedMath.Create(monster.m_monsterCsv.Length);
        monster.m_width = FixedMath.Create(monster.m_monsterCsv.Width);
        monster.LastRandMoveTime = ServerManager.Context.currentFrameIndex;
        monster.SpawnGroupId = spawnInfo.SpawnId;
        monster.TeamId = spawnInfo.SpawnId;
        monster.ShotId = spawnInfo.ShotId;
        monster.IsSummon = spawnInfo.IsSummon;
        monster.CanFocus = spawnInfo.CanFocus;
        monster.PauseAi = spawnInfo.PauseAi;
        return monster;
    }

    void CreatePlacedMonsters()
    {
        foreach (var placed in BattleTables.Placements(m_sceneId))
            CreateMonster(placed.nMonsterID, new Vector2d(placed.pos), (int)placed.fDir, placed.BornAnimId, length: placed.len,
                width: placed.width);
        if (CMonsterMgr.GetBoss(MapId) == null)
            UtilFGNotifyLua.NotifyLua(EnumFGNotifyLuaKey.user, EnumFGNotifyLuaAction.action_play_push_map_camera_anim, "1");
    }
}
