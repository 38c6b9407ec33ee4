using Client.App.Windows;
using Engine;
using Engine.Frames;

namespace ZorvGame;

/// <summary>The start-up of the fight game, and the start of each battle.</summary>
sealed class ClientInit(Client host)
{
    const int LoadingLabel = 1043;

    /// <summary>True until the resource list, the shaders and the first panels have loaded.</summary>
    public static bool isFirstLoading;

    static bool s_isLoadingList;

    bool _loadSubtitleEnd, _loadShadersEnd;
    float curPercent;           // what the bar shows while a scene loads
    float targetPercent;        // how far the start-up has come
    int _shownPercent = -1;
    bool _showsMask;            // the black mask covers a battle that has not begun yet

    /// <summary>Whether a battle was asked for that hasn't begun yet.</summary>
    public static bool IsBattleLoading { get; private set; }

    /// <summary>Whether the resource list or the panels are still loading, so that a battle can't start yet.</summary>
    public static bool IsLoading => isFirstLoading || s_isLoadingList || LayoutMgr.Instance is { IsLoading: true };

    public static string LoadingString =>
        FGDocmData.GetLabel("doc_fightgame", "content", LoadingLabel) is { Length: > 0 } label ? label : "Loading data";

    /// <summary>What the player sees while the requested battle loads.</summary>
    public FGLoadingType LoadingType { get; set; }

    UIPanelResInit? Panel => host.m_uiResInit;

    // ---- start-up

    /// <summary>Call once for each start of the client, also after a reload.</summary>
    public static void InitListener()
    {
        UtilFGNotifyLua.InitListener();
        FGDocmData.Init();
    }

    public bool Init()
    {
        GameServerManager.Instance.InitServerLogic();
        GameClientMgr.Instance.InitClientLogic();
        Client.Inst()?.m_uiResInit?.SetText("更新资源");
        BattleOutput.Views = new BattleViews();
        BattleOutput.Panels = new BattlePanels();
        ListenEvents();

        isFirstLoading = true;
        Log.Info("fight", "开始初始化配置");
        GlobleConfig.m_gameState = eGameState.Game;
        GlobleConfig.m_downLoadType = eDownLoadType.None;
        SetTargetPrecent(0.2f);
        LoadResourceList(LoadFirstPanels);
        return true;
    }

    public void ListenEvents()
    {
        var bus = FG_EventSystemMgr.Instance;
        bus.AddListener(FG_GameEvent.StartGame, StartGame);
        bus.AddListener(FG_GameEvent.StartArchive, OnStartGameArchive);
        bus.AddListener(FG_GameEvent.StartArena, OnStartArena);
    }

    /// <summary>
    /// Loads the resource list and the panels after a reload. If the reload has interrupted the first loading, that starts over.
    /// </summary>
    public void LoadAgain()
    {
        // The update may have replaced the files of cached entities and resources.
        EntityMgr.Instance.ClearCache();
        NewResourceMgr.Instance.DestroyReleased();
        if (isFirstLoading) LoadResourceList(LoadFirstPanels);
        else
        {
            LoadResourceList(static () => ShaderMgr.Instance.LoadAllShader(null));
            LayoutMgr.Instance.OnLoadFristUI(null);
            TimelineManager.Instance.PreloadSubtitlePanel(null);
        }
    }

    /// <summary>
    /// Reads the resource list and releases its bundle. The callback also runs after a failure, which the loader has logged.
    /// </summary>
    public static void LoadResourceList(Action? then)
    {
        s_isLoadingList = true;
        ResourceFactory.Instance.LoadResource(ResInfosResource.Describe(), list =>
        {
            ResourceFactory.Instance.UnLoadResource(list, atOnce: true);
            s_isLoadingList = false;
            then?.Invoke();
        });
    }

    void LoadFirstPanels()
    {
        SetTargetPrecent(0.4f);
        ShaderMgr.Instance.LoadAllShader((loaded, all) =>
        {
            _loadShadersEnd = loaded >= all;
            EndLoadingIfDone();
        });
        LayoutMgr.Instance.OnLoadFristUI((loaded, all) =>
        {
            SetTargetPrecent(loaded >= all ? 1 : 0.6f * loaded / all + 0.4f);
            EndLoadingIfDone();
        });
        TimelineManager.Instance.PreloadSubtitlePanel(() =>
        {
            _loadSubtitleEnd = true;
            EndLoadingIfDone();
        });
    }

    void EndLoadingIfDone()
    {
        if (!isFirstLoading || targetPercent < 1 || !_loadSubtitleEnd || !_loadShadersEnd) return;
        isFirstLoading = false;
        if (EditClient.Instance is { } editor)
        {
            editor.Procedure = ProcedureType.Loaded;
            editor.StartEditClient();
        }
        else if (host.isTestMode)
        {
            host.needPlayStartTimeline = true;
            FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.StartGame, new StartGamePara(host.m_DefaultStageId));
        }
        else if (host.isFightScene) GameArchiveMgr.Instance.Load();
    }

    // ---- starting battles

    /// <summary>Queues a start message for the next fixed step. The payload is a StartGamePara, or a bare map id.</summary>
    public void StartGame(object? payload)
    {
        var request = payload as StartGamePara ?? new StartGamePara((int)payload!);
        if (FindScene(request.m_sceneId, out var mapId) is not { } scene) return;
        if (!request.HasLivingHero)
        {
            Refuse("all heroes of the team are dead; it needs one with an \"hp\" above 0");
            return;
        }
        LeaveLastBattle();
        CGlobalCommonMgr.earlyCallback = request.EarlyCallback;
        CGlobalCommonMgr.cameraOffset = request.CameraOffset;
        BattleOutput.Panels.CheckAutoAndAcceBtn();
        if (request.IsExpedition) ExpeditionMgr.Start(request.MonsterId, request.MonsterIdReal, request.BattleLv, request.ForceLimit);
        else ExpeditionMgr.Reset();

        // A download may take too long for a black screen.
        var needsBar = request.LoadingType == FGLoadingType.BlackMask && MayNeedDownload(scene);
        if (needsBar) CGlobalCommonMgr.earlyCallback = false;
        ShowLoading(request.LoadingType, mapId, needsBar);
        CGlobalCommonMgr.startMsg = StartMessages.For(request, mapId);
        EndForcedPause();
    }

    public void OnStartGameArchive(object? payload)
    {
        var archive = (GameArchiveLoadInfo)payload!;
        if (archive.ContainFight) FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.StartGame, new StartGamePara(archive.MapId));
        else StartLoadRes(archive.MapId);
    }

    /// <summary>Shows the scene of a card battle. GameServerManager.StartArena has already queued its start message.</summary>
    public void OnStartArena(object? payload)
    {
        var request = (StartGamePara)payload!;
        if (FindScene(request.m_sceneId, out var mapId) == null) return;
        LeaveLastBattle();
        CGlobalCommonMgr.SwitchGameScene(isSLG: false, isPVP: true);
        ExpeditionMgr.Reset();
        ShowLoading(request.LoadingType, mapId);
        EndForcedPause();
    }

    /// <summary>Starts a map at once, with these heroes or without any.</summary>
    public void StartLoadRes(int requestedMapId, params PlayerData[] heroes)
    {
        if (FindScene(requestedMapId, out var mapId) == null) return;
        LeaveLastBattle();
        SetCurPercent(0);
        var message = new FspPlayerData();
        var game = message.startParam.gameParam;
        game.mapId = mapId;
        game.authId = 1;
        game.bAidifficult = 1;
        game.randSeed = 1;
        foreach (var hero in heroes) message.startParam.Add(hero);
        Deliver(message);
    }

    public static void Deliver(FspPlayerData start)
    {
        GameClientMgr.Instance.FinishStop();
        LayoutMgr.Instance?.ForgetBattle();
        start.OnRecv();
        TimelineManager.Instance?.HoldNewBattle();
        if (Host.Window.Minimised) GameServerManager.Instance.WaitForPlayer(waits: true, PauseHolder.Window);
        if (ErrorCtl.IsOpen) GameServerManager.Instance.WaitForPlayer(waits: true, PauseHolder.Box);
    }

    public static int GetValidOcc(int occ) => StartMessages.GetValidOcc(occ);

    /// <summary>If the map or its scene has no row, this logs that, goes back to the city and returns null.</summary>
    CsvSceneInfo? FindScene(int requestedMapId, out int mapId)
    {
        mapId = requestedMapId < 1 ? host.m_DefaultStageId : requestedMapId;
        var map = BattleTables.Map(mapId);
        if (map != null && BattleTables.Scene(map.m_CId) is { } scene) return scene;
        Refuse($"{(map == null ? "map" : "the scene of map")} {mapId} has no row in the tables");
        return null;
    }

    static void Refuse(string reason)
    {
        Log.Error("fight", $"The battle can't start: {reason}");
        CGlobalCommonMgr.SwitchGameScene(isSLG: true);
    }

    /// <summary>
    /// Ends the cutscene and the talk of a battle that is still there. What a script shows from now on belongs to the new one.
    /// </summary>
    static void LeaveLastBattle()
    {
        if (CMapMgr.Get() is { } map && !map.IsSlgMap()) TimelineManager.Instance.ForgetBattle();
    }

    /// <summary>
    /// Restarts the clock if a forced pause has stopped it; otherwise no fixed step would come to deliver the start message.
    /// </summary>
    static void EndForcedPause()
    {
        if (Clock.Scale == 0) TimeScaleMgr.Instance.SetTimeScale(1);
    }

    static bool MayNeedDownload(CsvSceneInfo scene) =>
        IsLoading || ResInfosResource.GetResInfoDict().TryGetValue((int)scene.m_ResID, out var model)
            && DownLoadHelper.CheckResNeedDownload(model, out _);

    // ---- the loading panel

    void ShowLoading(FGLoadingType type, int mapId, bool needsBar = false)
    {
        SetCurPercent(0);
        IsBattleLoading = true;
        LoadingType = type;
        if (type == FGLoadingType.Default || needsBar) DefaultLoading(mapId);
        else if (type == FGLoadingType.BlackMask)
        {
            MaskMgr.Instance.ShowBlackMask();
            _showsMask = true;
        }
    }

    /// <summary>Hides the loading panel, and the black mask of a start that has failed or was given up.</summary>
    public void HideLoading()
    {
        IsBattleLoading = false;
        Panel?.ShowPanel(false);
        if (_showsMask) MaskMgr.Instance.HideMask();
        _showsMask = false;
    }

    public void DefaultLoading(int mapId)
    {
        Panel?.SetMapId(mapId);
        Panel?.ShowPanel(true);
        Panel?.SetBGMEnable(true);
        Panel?.SetProgress(0);
        Panel?.SetText("Loading data: 0%");
    }

    /// <summary>Eases the bar towards the scene's progress. It never moves back.</summary>
    public void Update(float time, float deltaTime)
    {
        var scenes = SceneMgr.Instance;
        if (scenes.GetSceneData() == null || scenes.IsLoaded()) return;
        var lead = scenes.GetMapLoadProcess().fPercent - curPercent;
        if (lead > 0) curPercent = Math.Min(curPercent + deltaTime * lead * 3, 1);
        ShowProgress(curPercent);
    }

    /// <summary>Called when the battle begins. From here on the battle fades the black mask out, not HideLoading.</summary>
    public void OnPreloadEnd()
    {
        IsBattleLoading = false;
        _showsMask = false;
        ShowProgress(1);
    }

    public void SetCurPercent(float value)
    {
        curPercent = value;
        _shownPercent = -1;
    }

    public void SetTargetPrecent(float value) => targetPercent = value;

    void ShowProgress(float fraction)
    {
        Panel?.SetProgress(fraction);
        var percent = (int)(fraction * 100);
        if (percent != _shownPercent) Panel?.SetText($"{LoadingString}: {percent}%");
        _shownPercent = percent;
    }
}
