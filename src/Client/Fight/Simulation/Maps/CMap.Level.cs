namespace ZorvGame;

// The level that runs on the map: its set-up, the start of the fight, and its end.
partial class CMap
{
    const int GameOverDelay = 3000;
    const float SlowMotionScale = 0.2f, SlowMotionSeconds = 0.7f, SlowMotionFadeSeconds = 0.5f;

    /// <summary>One of the two bosses of a double-boss map has died.</summary>
    bool firstDead;

    /// <summary>The level has ended, and GameOver is on its way or has been sent.</summary>
    public bool IsLevelOver { get; private set; }

    /// <summary>Whether the result stands.</summary>
    public virtual bool IsDecided => IsLevelOver;

    /// <summary>Whether this side has won. Hits that are still under way don't hurt its creatures.</summary>
    public bool HasWon(int side) => IsDecided && side == (IsWinGame ? CCreature.PlayerSide : CCreature.EnemySide);

    /// <summary>Sets the level up, once the scene has loaded. In an editor no shot completes and the level never ends.</summary>
    public void InitSpawn()
    {
        var shots = GameShotMgr.Instance;
        shots.Init(m_sceneId);
        shots.SetDefaultShots();
        shots.IsCheckCondition = EditClient.Instance == null;
        shots.allShotOVer = EditClient.Instance == null ? OnAllShotOver : null;
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.BossDead, OnBossDead, MapId);
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.MasterDead, OnMasterDead, MapId);
    }

    /// <summary>
    /// Called by the panels from IBattlePanels.EnterFightGame. It starts the first wave, wakes the
    /// waiting monsters and gives the start buffs.
    /// </summary>
    public void BeginFight()
    {
        if (IsLevelOver) return;
        ServerManager.PauseOrResume(false, isForce: false, PauseHolder.Unnamed);
        if (EditClient.Instance == null) BeginShot();
        CMonsterMgr.RefreshMonsterAI(BattleIds.WaitingAi);
        if (BattleIds.HasUnbornMonsters(m_sceneId)) CMonsterMgr.SetBorn(false);
        CPlayerMgr.OnFightWaveStart();
        CPlayerMgr.OnGameStart();
    }

    public void BeginShot() => GameShotMgr.Instance.BeginShot();

    /// <summary>Called by a real boss when he dies.</summary>
    public void OnBossDie(CMonster boss)
    {
        if (!m_IsDoubleBoss || firstDead) AllBossDead(boss);
        else firstDead = true;
    }

    public void AllBossDead(CMonster boss) =>
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.BossDead, Boxed.Of(boss.m_MonsterID), MapId);

    /// <summary>Stops listening for the end of the level.</summary>
    public void ClearSpawn()
    {
        FG_EventSystemMgr.Instance.RemoveListener(FG_GameEvent.BossDead, OnBossDead, MapId);
        FG_EventSystemMgr.Instance.RemoveListener(FG_GameEvent.MasterDead, OnMasterDead, MapId);
    }

    /// <summary>Steps the shots and then the spawner, at the end of each frame.</summary>
    static void TickLevel()
    {
        GameShotMgr.Instance.Tick();
        SpawnMgr.Instance.Tick();
    }

    void OnBossDead(object? payload)
    {
        SpawnMgr.Instance.ClearData();
        GameShotMgr.Instance.JumpToEnd();
        CPlayerMgr.PausePlayerAi(true, MapId);
    }

    void OnMasterDead(object? payload)
    {
        IsWinGame = false;
        GameShotMgr.Instance.JumpToEnd();
    }

    void OnAllShotOver(int shotId)
    {
        // The monsters that die with their boss can kill the controlled hero, which would end the level a second time.
        if (IsLevelOver) return;
        IsLevelOver = true;
        SpawnMgr.Instance.ClearAllGrounp();
        ClearSpawn();
        TimeScaleMgr.Instance.PlaySlowMotion(SlowMotionScale, SlowMotionSeconds, SlowMotionFadeSeconds);
        CPlayerMgr.PausePlayerAi(true);
        CPlayerMgr.StopPlayerAction();
        CMonsterMgr.StopAllMonsters();

        // The winners of a card battle have cheered already, when it was decided.
        if (IsWinGame && !IsCardMap()) CPlayerMgr.SetPlayerWin(ownSideWon: true, active: true, MapId);
        CFrameTimeMgr.Instance.RegisterEvent(BattleIds.EndsAtOnce(ServerManager.Context.param.mapId) ? 0 : GameOverDelay, () =>
        {
            if (!_isDestroyed) FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.GameOver, Boxed.Of(IsWinGame));
        });
    }
}
