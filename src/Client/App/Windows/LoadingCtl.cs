using System.Collections;
using System.Diagnostics;
using System.Globalization;
using Client.Data;
using Client.Diagnostics;
using Client.Diagnostics.Crashes;
using Client.Diagnostics.Reports;
using Client.Diagnostics.Statistics;
using Client.Net;
using Client.Presentation.Quality;
using Client.Presentation.Sounds;
using Client.Resources;
using Client.Resources.Pools;
using Client.Resources.Update;
using Client.Script;
using Client.Services.Analytics;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Framework.Styles;
using Engine;
using Engine.Frames;
using Engine.Routines;
using Engine.Scenes;
using FightGameLoading = ZorvGame.FightGameLoading;

namespace Client.App.Windows;

/// <summary>The loading window. Its open action takes the client from a start or a reload to the first scene; Steps lists how.</summary>
sealed partial class LoadingCtl : WindowBaseCtl
{
    const float stage_1_rate = 0.2f, stage_2_rate = 0.3f, stage_3_rate = 0.4f, stage_4_rate = 0.5f;

    /// <summary>How much of the bar fills in a second.</summary>
    const float ProgressSpeed = 0.7f;

    const string Music = "BGM_TP_Loading";
    const int DownloadText = 62079;
    const double PollSeconds = 0.05;

    public static bool m_load_finish, m_download_finish;
    public bool m_is_animation_finish;

    static bool s_isAbandoned;

    Hashtable _openParam = [];
    bool _hasEnded;

    /// <summary>The start-up sequence. A step ends the run early by setting _hasEnded, after it has told the player why.</summary>
    (string Name, Func<IEnumerator> Run)[] Steps =>
    [
        ("reset", Reset),
        ("start logs and music", StartLogsAndMusic),
        ("connect", Connect),
        ("ask for init", AskForInit),
        ("check for maintenance and updates", CheckServerNotices),
        ("ask for consent", StartServices),
        ("check the stored files", AssetUpdateManager.RemoveDamagedFiles),
        ("download packages", DownloadPackages),
        ("download base files", DownloadBaseFiles),
        ("start the fight game", StartFightGame),
        ("build atlases", BuildAtlases),
        ("start the scripts", StartScripts),
        ("wait for the login", WaitForLogin),
        ("enter the game", EnterGame),
        ("close", Close),
    ];

    public static void Init() => MsgManager.AddListener("system:game_load", "Loading:action_open", true);

    /// <summary>
    /// Ends a start that is under way. A reload takes some frames, and scripts that were started in them would outlive it.
    /// </summary>
    public static void Abandon() => s_isAbandoned = true;

    /// <summary>Scripts call this when the main scene has loaded.</summary>
    public static void LoadMainScenFinish()
    {
        m_load_finish = true;
        Const.IS_IN_GAME = true;
    }

    public override IEnumerator action_init(Hashtable param)
    {
        Const.LoadingTimes++;
        yield return base.action_init(param);
    }

    public override IEnumerator action_open(Hashtable param)
    {
        _openParam = param;
        _hasEnded = false;
        s_isAbandoned = false;
        foreach (var (name, run) in Steps)
        {
            var start = Stopwatch.GetTimestamp();
            var running = new Stack<IEnumerator>([run()]);
            while (!s_isAbandoned && Advance(name, running, out var wait)) yield return wait;
            if (s_isAbandoned) break;
            Log.Info("start", string.Create(CultureInfo.InvariantCulture,
                $"{name}: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms"));
            if (_hasEnded) break;
        }
    }

    /// <summary>
    /// Runs a step up to its next wait, and returns false when it has ended. The routines that it yields are run here too, so that an
    /// error in any of them leads to a box for the player, and not to a bar that stands still.
    /// </summary>
    bool Advance(string step, Stack<IEnumerator> running, out object? wait)
    {
        try
        {
            while (running.TryPeek(out var routine))
            {
                if (!routine.MoveNext())
                {
                    running.Pop();
                    continue;
                }
                wait = routine.Current;
                if (wait is not IEnumerator inner) return true;
                running.Push(inner);
            }
        }
        catch (Exception e)
        {
            CrashReportAgentManager.LogAndReport(e, $"The start failed at the step '{step}'");
            _hasEnded = true;
            FailureBox.Open(StartFailedText, $"({step})\n{e.Message}");
        }
        wait = null;
        return false;
    }

    public override IEnumerator action_close(Hashtable param)
    {
        RenderView(param);
        yield break;
    }

    public IEnumerator action_anim_event(Hashtable param)
    {
        m_is_animation_finish = true;
        yield break;
    }

    // ---- the steps; those that ask the server, ask for consent and download have files of their own

    IEnumerator Reset()
    {
        Const.IS_DOWNLOAD_FINISH = false;
        SvrMetaManager.MetaVersion = ConfigUtil.GetMetaVersion();
        AssetUpdateManager.Init();
        Const.SetAppID();
        NetReq.UpdateStaticParamJson("pid", Const.APP_ID);
        MonitorLogManager.Instance?.Init();
        m_is_animation_finish = false;
        m_load_finish = false;
        Const.IS_IN_GAME = false;
        ZVUINew.RemoveReloadBackground();
        ShowProgress(_openParam, 0, stage_1_rate);
        yield break;
    }

    static IEnumerator StartLogsAndMusic()
    {
        LoggingConfiguration.Configure();
        Process(0);
        DeviceManager.SetFakeDeviceLevel();
        CrashReportAgentManager.InitWithInfo([new ReportAgentInitInfo(ReportAgentType.FirebaseCrashlytics, Const.IS_RELEASE)]);
        Process(100);
        SoundManager.SetSoundSwitch(ConfigUtil.GetBoolField(ConfigType.MusicOn), ConfigUtil.GetBoolField(ConfigType.SoundOn));
        SoundManager.PlayBG(Music, 0);
        Event("loading_open");
        ProfileMgr.GetInstance().SetLoadStartTime((float)Clock.RealTime);
        Timing("Start");
        yield break;
    }

    static IEnumerator StartFightGame()
    {
        FightGameLoading.LoadConfigByStaticFile();
        BaseBundleMgr.InitData();
        Const.IS_DOWNLOAD_FINISH = true;
        Timing("DownloadOver");
        FightGameLoading.Start();
        Timing("InitFightGame");
        Timing("InitRpgBattle");
        Process(1200);
        Process(1300);
        AccountLoginModel.Init();
        Timing("InitAccountLoginModel");
        yield return null;          // this step and the next are long; the frames between them keep the window responsive
    }

    static IEnumerator BuildAtlases()
    {
        ResMgr.InitAtlas();
        ZVUITextureIndex.Init();
        ZVUITextImgProvider.Init();
        yield return null;
    }

    static IEnumerator StartScripts()
    {
        LoginModel.IsFinishedLogin = false;          // before any script runs, because one may finish the login at once
        if (Scene.Find("Game")!.GetOrAdd<LuaManager>() is { HasStarted: false } scripts)
            throw new InvalidOperationException($"The scripts didn't start: {scripts.StartError ?? "the error before this one tells why"}");
        LoadingLog("LuaManager Init Over");
        Timing("InitLuaManager");
        Process(1400);
        Track("MainInit begin ...");
        var mainInit = LuaManager.GetLuaFunction("MainInit")
            ?? throw new InvalidOperationException("The scripts have no global function MainInit");
        mainInit.Call();
        Track("MainInit end !!!");
        LoadingLog("Lua MainInit Over");
        Timing("LuaMainInit");
        yield break;
    }

    static IEnumerator WaitForLogin()
    {
        while (!LoginModel.IsFinishedLogin) yield return Wait.EndOfFrame;
        LoadingLog("Finish Login Model Over");
        Process(2300);
        yield return FightGameLoading.WaitForStartTimeline();
    }

    static IEnumerator EnterGame()
    {
        FightGameLoading.Pause();
        Track("PauseOrResume");
        AssetUpdateManager.UpdateInterval = 200;
        AssetUpdateClient.save_max_count = 2;
        ZVUtil.ReleaseMemory();
        Track("ZVUtil.ReleaseMemory");
        yield return Wait.Seconds(PollSeconds);
        BinDatabase.LoginOver = true;
        ProxyDeepLinkManager.OnGameLoadFinished();
        Track("ProxyDeepLinkManager.OnGameLoadFinished");
        yield return Wait.Seconds(PollSeconds);
    }

    /// <summary>This step can't wait: it removes the window on which it runs.</summary>
    static IEnumerator Close()
    {
        SoundManager.Stop(Music, 1);
        Track("SoundManager.Stop");
        DestroyLogin();
        FightGameLoading.Resume();
        Event("loading_close");
        Track("DestroyLogin");
        Process(2400);
        Engine.Content.Resources.UnloadUnused();
        ProfileMgr.GetInstance().SetLoadEndTime((float)Clock.RealTime);
        Timing("End");
        Track("ProfileMgr.SetLoadEndTime");
        yield break;
    }

    static void DestroyLogin()
    {
        MsgManager.Broadcast("Loading:action_close", []);
        ZVUIManager.RemoveWindow("Loading_uiwindow");
    }

    void ShowProgress(Hashtable param, float from, float to)
    {
        AddParam(param, "progress", from);
        AddParam(param, "max_progress", to);
        AddParam(param, "rate", ProgressSpeed);
        RenderView(param);
    }

    // ---- logs

    /// <summary>Reports how far the start has come, by the codes of SDK_LOG_LOADING_STEP.</summary>
    static void Process(int code) => LogManager.CBLogProcess((int)SDK_LOG_PROCESS.LOADING, (int)SDK_LOG_SUCCESS.SUCCESS, code);

    static void Event(string name) => LogManager.CBLog(CB_LOG_TYPE.LOADING, name, null, immediate: true, only_did: true);

    static void LoadingLog(string text, CB_LOG_TYPE type = CB_LOG_TYPE.LOADING) =>
        LogManager.CBLog(type, "[LoadingTrack]" + text, null, immediate: true, only_did: false);

    static void Timing(string mark) =>
        Debuger.LogRoutineError(string.Create(CultureInfo.InvariantCulture, $"[LoadingTime]{mark}:{Clock.RealTime:0.000}"));

    static void Track(string text) => Debuger.Log("[CRASH_TRACK][LoadingCtl] " + text);
}
