using static ZorvGame.CreatureProp;

namespace ZorvGame;

// How a battle starts.
sealed partial class GameServerManager
{
    /// <summary>Starts a story battle or an expedition: one controlled hero with his companions.</summary>
    public void Start(PVPStartParam param)
    {
        if (Prepare(param) is not { } mapRow) return;
        var map = CreateMap<CMap>(mapRow, null);
        m_mainPlayerId = CMasterData.Instance.GetPropNum(CREATURE_PROPID_ACTORID);
        var start = new Vector2d(mapRow.m_createPos.X, mapRow.m_createPos.Y);
        var facing = Vector2d.FromHeading(mapRow.m_createDir);
        foreach (var player in param.players)
        {
            var hero = player.userId == m_mainPlayerId ? CPlayerMgr.CreateMaster(player.userId) : CPlayerMgr.Create(player.userId, UID);
            hero.TakeStartRecord(player, player.bRobot, CCreature.PlayerSide);
            var offset = hero.IsMaster() || hero.Row == null ? Vector2d.zero : new Vector2d(hero.Row.FollowPos1).TurnedBy(facing);
            Place(hero, start + offset, facing);
        }
        Launch(map, param, isLocal: param.gameParam.id < 1);
    }

    /// <summary>Starts a card battle: two teams that both play by themselves.</summary>
    public void StartArena(PVPStartParam param, FGBattleInput? input)
    {
        if (Prepare(param) is not { } mapRow) return;
        var map = CreateMap<CPVPMap>(mapRow, UID);
        map.Input = input;
        foreach (var player in param.players)
        {
            var hero = CPlayerMgr.Create(player.userId, UID);
            hero.TakeStartRecord(player, isRobot: true, player.wCamp);
            hero.SetPropNum(CREATURE_PROPID_CAMPID, player.CampId);
            hero.m_Force = player.force;
            hero.playerEnt = player.playerEnt;
            Place(hero, player.StartPos, Vector2d.FromHeading(player.startDir));
        }
        Launch(map, param, isLocal: true);
    }

    /// <summary>Clears the previous battle and makes a new context. Null, with an error, if the map has no row.</summary>
    MapListCsvInfo? Prepare(PVPStartParam param)
    {
        Stop();
        ForgetLastBattle();
        var game = param.gameParam;
        Context = new GameServerContext { param = game, random = { Seed = game.randSeed } };
        BattleRoomID = game.id;
        SetRandSeed(game.randSeed);

        var mapRow = BattleTables.Map(game.mapId);
        if (mapRow == null) BattleLog.Error($"场景配置找不到！sceneId:{game.mapId}");
        return mapRow;
    }

    /// <summary>Resets every static value that a battle writes, so that no battle depends on the one before it.</summary>
    void ForgetLastBattle()
    {
        CMapMgr.Destroy();
        CThingMgr.CleanUp();
        if (UID is { } uid)
        {
            CMapMgr.Destroy(uid);
            CThingMgr.CleanUp(uid);
        }
        CMonsterMgr.ForgetProgress(UID);
        GameShotMgr.Instance.InitData();
        SpawnMgr.Instance.DropGroups();
        TablSelect.Clear();
        Combat.LoadFactors();
        CFrameTimeMgr.Instance.ClearAllEvents();
        BattleOutput.Panels.isPressShooting = false;
        GameInitState = GameServerState.None;
    }

    T CreateMap<T>(MapListCsvInfo row, long? mapUid) where T : CMap, new()
    {
        var map = CMapMgr.Create<T>(row.m_MapId, row.m_MapId, this, mapUid);
        map.IsWinGame = true;
        map.m_NormalId = Context.param.bAidifficult;
        return map;
    }

    void Place(CPlayer hero, Vector2d pos, Vector2d facing)
    {
        hero.m_curPos = pos;
        hero.m_iniPos = pos;
        hero.m_dirPos = facing;
        CThingMgr.AddThing(hero.GetClassId(), hero.GetId(), hero, UID);
    }

    void Launch(CMap map, PVPStartParam param, bool isLocal)
    {
        m_bPve = isLocal;
        m_mgrFSP = new FSPManager(this);
        m_mgrFSP.Start(isLocal);

        // The flag is set before CreateScene, because the scene's "loaded" callback checks it and may run inside that call.
        m_isRunning = true;
        if (!map.CreateScene(param)) m_isRunning = false;
    }
}
