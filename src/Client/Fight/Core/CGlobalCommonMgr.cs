using System.Globalization;
using System.Numerics;
using Client.App;
using Client.City;
using Client.Diagnostics.Statistics;
using Client.Presentation.Quality;
using Client.Presentation.Sounds;
using Client.Script;
using Client.Story.Graph;

namespace ZorvGame;

/// <summary>
/// Stands between the fight game and the rest of the client: it switches between city and battle, and tears battles down.
/// </summary>
static partial class CGlobalCommonMgr
{
    public static AutoFightEnum AutoFightStatus;

    /// <summary>A reload is under way, and the next start of the client tears the battle down.</summary>
    public static bool NeedReload;

    /// <summary>The start message that waits for the next fixed step, or null.</summary>
    public static FspPlayerData? startMsg;

    // Copied from the last start request, for the battle map.
    public static bool earlyCallback;
    public static Vector3 cameraOffset;

    /// <summary>Whether the fight game runs by itself: in its standalone scene or in an editor.</summary>
    public static bool IsOnlyFightGame() => Client.Inst() is { isFightScene: true } || EditClient.Instance != null;

    /// <summary>Whether the loading panel still lacks a picture. Scripts keep the way into the battle covered meanwhile.</summary>
    public static bool AwaitsLoadingPicture() => Client.Inst()?.m_uiResInit is { AwaitsPicture: true };

    public static bool IsCustomShotMapId() => CMapMgr.Get()?.m_sceneId == BattleIds.CustomShotMap;

    /// <summary>With isSLG, ends the battle and shows the city; without it, shows the battle scene. lastMapId is ignored.</summary>
    public static void SwitchGameScene(bool isSLG, int lastMapId = -1, bool isPVP = false)
    {
        if (isSLG)
        {
            UtilFGNotifyLua.NotifyLua(EnumFGNotifyLuaKey.user, EnumFGNotifyLuaAction.action_open_maincity, "");
            FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.ExitFightGame);
            GameServerManager.Instance.IsTestMode = false;
        }
        else UtilFGNotifyLua.NotifyLua(EnumFGNotifyLuaKey.user, EnumFGNotifyLuaAction.action_close_maincity, isPVP ? """{"is_pvp":true}""" : """{"is_pvp":false}""");
        if (!Client.HasStarted) return;

        CameraMgr.Instance.SwitchCamera(isSLG);
        SoundManager.SetAudioListenerEnable(isSLG);
        CameraMgr.Instance.SetAudioListenerEnable(!isSLG);
        if (isSLG) ForceLeaveMapDestroy();
        else TimelineManager.Instance.CloseAllLuaTimeline();
    }

    /// <summary>
    /// Tears the battle down; its views are destroyed at the end of the next frame. It is safe to call twice. bForce is ignored.
    /// </summary>
    public static void ForceLeaveMapDestroy(bool bForce = false, bool needSwitchGame = false)
    {
        if (!Client.HasStarted) return;
        var host = Client.Inst()!;
        host.m_gameinit!.HideLoading();
        host.needPlayStartTimeline = false;
        GameShotMgr.Instance.allShotOVer = null;
        GameClientMgr.Instance.Stop();          // before the monsters die, so that nobody hears them
        SpawnMgr.Instance.ClearAllGrounp();
        SpawnMgr.Instance.ClearAllMonster();
        GameShotMgr.Instance.ClearAllShot();
        GameShotMgr.Instance.Destroy();
        ExpeditionMgr.Reset();
        UtilFGNotifyLua.ForgetCardBattle();
        DropStart();
        if (CMapMgr.Get() is { } map && !map.IsSlgMap())
        {
            CMapMgr.Destroy();
            CThingMgr.CleanUp();
            LayoutMgr.Instance.CloseAllWidget(LogicModuleIndex.eLM_None);
        }
        TimelineManager.Instance.ForgetBattle();
        LayoutMgr.Instance.ForgetBattle();
        GameServerManager.Instance.Stop();
        GameServerManager.Instance.PauseOrResume(isPause: false, isForce: false);
        if (needSwitchGame) SwitchGameScene(isSLG: true);
        TimeScaleMgr.Instance.SetTimeScale(1);
        if (DeviceManager.IsHighLevel() && !Const.IS_RELEASE)
            ZVUtil.SetUrpBaseCameraPostProcessingActive(false, CameraMgr.Instance.m_camTrans);
    }

    public static void ReplaceFont()
    {
        StoryGameMgr.Instance?.ReplaceFont();
        LayoutMgr.Instance?.ReplaceWidgetFont();
    }

    // ---- reloading

    public static void OnReload()
    {
        if (!Client.HasStarted) return;
        TimelineManager.Instance.ReleaseTimeline();
        HeroPhotoMgr.Instance.ResetData();
        BattleFieldMgr.Instance.ClearBattleField();
        EntityMgr.Instance.ClearCache();
        CancelStarts();
        NeedReload = true;

        // The manifests go away with the reload, so the loaders must wait until the update has run again.
        Const.IS_DOWNLOAD_FINISH = false;
    }

    public static void OnGameMainStart() => CheckReload();

    public static void CheckReload()
    {
        if (!NeedReload) return;
        NeedReload = false;
        CancelStarts();          // the old scripts may have requested a battle while they shut down
        ForceLeaveMapDestroy();
        GameServerManager.Instance.IsTestMode = false;
        FGLua.OnLuaDestroy();
        StoryGameMgr.Instance?.OnReload();
        SwitchGameMgr.GetInstance()?.OnReload();
        MainCityManager.OnReload();
        GUIMgr.Instance.TakeUICamera();
        LayoutMgr.Instance.OnReload();
        CameraMgr.Instance.OnReload();
        GuideMgr.Instance.OnReload();
        ChatMgr.Instance.OnReload();
        MaskMgr.Instance.DropFade();
        VideoMgr.Instance.DropFade();
        ProfileMgr.GetInstance().OnReload();
        Client.Inst()!.m_uiResInit?.OnReload();
        Client.Inst()!.m_gameinit!.ListenEvents();
        LayoutMgr.Instance.UnLoad();
        TimelineManager.Instance.OnReload();
    }

    static void CancelStarts()
    {
        CFrameTimeMgr.Instance.ClearAllEvents();
        GuideMgr.Instance.DropButtons();
        DropStart();
    }

    /// <summary>Drops a battle that no step has started yet, with the models that a card battle has been given by then.</summary>
    static void DropStart()
    {
        foreach (var player in startMsg?.startParam.players ?? [])
            if (player.playerEnt is { } model) EntityMgr.Instance.RemoveEntity(model.m_hid, bCache: false);
        startMsg = null;
    }

    // ---- time texts

    public static string GetTimeStringFromFrameCount(int frames) => GetTimeStringFromSeconds(frames * EGameFSP.clientFrameMsTime / 1000);

    /// <summary>Formats a time like "00:59", or like "01:00:00" from one hour on.</summary>
    public static string GetTimeStringFromSeconds(int seconds) =>
        seconds < 3600 ? $"{seconds / 60:00}:{seconds % 60:00}" : $"{seconds / 3600:00}:{seconds / 60 % 60:00}:{seconds % 60:00}";

    public static string Span2Str(long ticks)
    {
        var span = new TimeSpan(ticks);
        return (span.Days > 0 ? $"{span.Days}天 " : "") + $"{span.Hours:00}:{span.Minutes:00}:{span.Seconds:00}";
    }

    /// <summary>The local date and time of a Unix time.</summary>
    public static string ServerTime2Str(long seconds) =>
        DateTime.UnixEpoch.AddSeconds(seconds).ToLocalTime().ToString(CultureInfo.InvariantCulture);
}
