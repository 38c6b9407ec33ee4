using static ZorvGame.LogicModuleIndex;

namespace ZorvGame;

// Which panels show from a battle's start to its end, and the endings of the prologue's stages.
sealed partial class LayoutMgr
{
    const int Stage5Chat = 116, Stage3Timeline = 1002, EndTimeline = 1012, EndTimelineOfVariantB = 1018;

    /// <summary>The outcome of the last battle.</summary>
    public bool isWinGame = true;

    public LayoutMgr() => Listen();

    void Listen()
    {
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.GameOver, OnGameOverEvent);
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.EventID, OnCommonEvent);
    }

    /// <summary>The scene has loaded and the logic runs. Against monsters, the fight itself waits for EnterFightGame.</summary>
    public void OnStartGame()
    {
        var host = Client.Inst();
        if (EditClient.Instance != null)
        {
            host?.m_uiResInit?.ShowPanel(false);
            foreach (var index in (ReadOnlySpan<LogicModuleIndex>)[eLM_PanelLoading, eLM_PanelJoyStick, eLM_PanelHead, eLM_PanelRotateTip])
                ClosePanel(index);
            EnterFightGame();
            return;
        }
        host?.m_gameinit?.OnPreloadEnd();
        host?.m_uiResInit?.ShowPanel(false);
        if (host is { isFightScene: true }) CameraMgr.Instance.SwitchCamera(false);
        if (GameServerManager.Instance.m_bPve)
        {
            OpenPanel(eLM_PanelRotateTip);
            ClosePanel(eLM_PanelJoyStick);
            ClosePanel(eLM_PanelHead);
        }
        else CMapMgr.Get()?.BeginShot();
        if (CMapMgr.Get()?.IsCardMap() == true) OpenPanel(eLM_PanelHead);
    }

    /// <summary>Shows the controls and starts the first wave. A second call starts the level again.</summary>
    public void EnterFightGame()
    {
        // The timer that calls this outlives a battle that is left or lost during the walk to the start point.
        if (CMapMgr.Get() is not { IsLevelOver: false } map) return;
        OpenPanel(eLM_PanelJoyStick);
        OpenPanel(eLM_PanelHead);
        map.BeginFight();

        var title = ExpeditionMgr.GetExpeditionStageText();
        BattleControlModule.Current?.SetCurMapLevelTextActive(!string.IsNullOrEmpty(title));
        if (title != null) BattleControlModule.Current?.SetCurMapLevelText([title]);
        FGLua.TryShowGuide();
    }

    /// <summary>Clears what a battle has left in the panels, shown or not.</summary>
    internal void ForgetBattle()
    {
        foreach (var module in m_dicGameAllPanel.Values) module.ForgetBattle();
        GUIMgr.Instance.HideCaption();
    }

    void OnGameOverEvent(object? payload)
    {
        CloseAllWidget(eLM_None);
        isWinGame = (bool?)payload ?? true;
        UtilFGNotifyLua.NotifyLua(EnumFGNotifyLuaKey.user,
            isWinGame ? EnumFGNotifyLuaAction.action_rpg_succeed : EnumFGNotifyLuaAction.action_rpg_failed, "");
        if (isWinGame) UtilFGNotifyLua.FgCheckPointId = 0;
        ResPreloadChecker.GetInstance()?.DisplayAllResInfo();
    }

    /// <summary>The level event 10 of any stage closes all panels. In stage 3 it also darkens the screen.</summary>
    void OnCommonEvent(object? payload)
    {
        if (payload is not int id || id % 100_000 != 10) return;
        CloseAllWidget(eLM_None);
        if (id / 100_000 == 3) MaskMgr.Instance.ShowFadeInEffect(null, 0.5f);
    }

    /// <summary>Leaves the battle for the city.</summary>
    public void OnFightGameEnd() => CGlobalCommonMgr.ForceLeaveMapDestroy(bForce: true, needSwitchGame: true);

    public void OnGameFinish()
    {
        ClosePanel(eLM_PanelHead);
        ClosePanel(eLM_PanelJoyStick);
        OpenPanel(eLM_PanelResult);
    }

    // ---- the prologue

    public void OnMap3FightOver() { }

    public void OnMap6FightOver() { }

    public void OnMap5FightOver()
    {
        GameArchiveMgr.Instance.SetArchiveNode(GameArchiveNode.EnterSLG2);
        ChatMgr.Instance.ShowChat(Stage5Chat, () => OpenPanel(eLM_PanelGetHero));
    }

    public void OnMap5GetHero() => OnFightGameEnd();

    /// <summary>Plays the last cutscene, and then ends the program.</summary>
    public void PlayGameEndTimeline() =>
        TimelineManager.Instance.PlayTimeLine(Stat.IsBTest() ? EndTimelineOfVariantB : EndTimeline, static () =>
    {
        MaskMgr.Instance.ShowBlackMask();
        Client.Quit();
    }, isSLG: false);

    public void PlayTimeline1() => TimelineManager.Instance.PlayTimeLine(Stage3Timeline, static () =>
    {
        GameArchiveMgr.Instance.SetArchiveNode(GameArchiveNode.Stage3_Timeline1);
        MaskMgr.Instance.ShowFadeOutEffect(MaskMgr.Instance.HideMask, 1);
    }, isSLG: false);
}
