using System.Collections;
using System.Globalization;
using Client.Common;
using Client.Diagnostics;
using Client.Presentation;
using Client.Presentation.Quality;
using Client.Resources.Pools;
using Client.Script;
using Client.Services.Analytics;
using Client.Services.Consent;
using Client.Services.Outside;
using Engine;
using Engine.Devices;
using Engine.Drawing.Lighting;
using Engine.Objects;

namespace Client.App;

/// <summary>Starts the client, and restarts it on the message "system:reload". Attached to the object "Game" of the first scene.</summary>
sealed class GameMain : Behaviour
{
    const string CameraRig = "BaseCameraRoot";

    bool _isReloading;

    protected override void Awake()
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        GlobalColor.SetGlobalColorDefault();
        GameUtil.IsPlaying = true;
        SceneObject.SurvivesSceneSwitch = true;
        CreateCameraRig();
    }

    /// <summary>Makes the rig of the client's one 3D camera.</summary>
    public static void CreateCameraRig()
    {
        if (BuiltIn.Load<SceneObject>(CameraRig)?.Copy() is { } rig)
        {
            rig.Name = CameraRig;
            rig.SurvivesSceneSwitch = true;
        }
    }

    protected override void FirstStep() => Start();

    void Start()
    {
        ZVUtil.SetAutoSimulation(false);
        Surroundings.Fog = false;
        Screen.SleepTimeout = -1;
        try
        {
            StartNow();
        }
        catch (Exception e)
        {
            Log.Error("app", "The client can't start", e);
            Host.Quit(1);
        }
    }

    void StartNow()
    {
        Const.SetContent();
        OutsideServices.Decide();
        ConfigUtil.Init();
        Collectors.MustWait = !CmpUtil.HasAnswered();
        DeviceManager.SetDeviceLevel();
        Const.InitFrameRate();
        Host.Window.FrameRate = Const.FrameRate;
        LogManager.CBLog(CB_LOG_TYPE.LOADING, "sdk_init", null, immediate: true, only_did: true);
        Debuger.s_log_close = Const.LOG_CLOSE;
        Debuger.s_logwarning_close = Const.LOG_CLOSE;
        Debuger.s_logerror_close = Const.LOG_CLOSE;
        Manager.Init();
        AIHelpUtil.InitAIHelp();
        ZorvGame.CGlobalCommonMgr.OnGameMainStart();
        LuaManager.RetireCachedLuaEnv();
        MsgManager.AddListener(MsgHelper.Action("system", "reload"), Reload);
        MsgManager.AddListener(MsgHelper.Action("system", "loadingover"), OnLoadingOver);
        GameStartLoad();
    }

    /// <summary>
    /// Starts loading the game. Development builds first open the developer menu, once in a process, and the menu starts the load.
    /// </summary>
    public void GameStartLoad()
    {
        if (!Const.IS_RELEASE && !Const.GAME_INIT_FINISH)
        {
            Const.GAME_INIT_FINISH = true;
            MsgManager.Broadcast(MsgHelper.Action("AMeau", "action_open"));
            return;
        }
        if (Const.IS_RELEASE) UrlReplaceModel.BACKSTAGE_SELECT = BACKSTAGE_SELECT_TYPE.online;
        MsgManager.Broadcast(MsgHelper.Action("system", "game_load"), []);
    }

    /// <summary>Does nothing: fonts manage their own textures.</summary>
    public void SetFontTexture() { }

    /// <summary>Releases what the game before a reload has left: its scripts, and its scenes, which were shown until now.</summary>
    public void OnLoadingOver()
    {
        LuaManager.ReleaseCachedLuaEnv();
        foreach (var pool in ResMgr.Pools) pool.Sweep();
    }

    /// <summary>
    /// Restarts the client. A request during a reload is ignored, because it would stop the managers that are just starting.
    /// </summary>
    public void Reload()
    {
        if (!_isReloading) StartRoutine(StopAndStart());
    }

    IEnumerator StopAndStart()
    {
        _isReloading = true;
        try
        {
            yield return Teardown.Run();
        }
        finally
        {
            _isReloading = false;
        }
        Start();
    }

    protected override void OnPause(bool paused)
    {
        if (!paused) NotificationUtil.ResetBadgeNumber();
    }

    protected override void OnQuit() => GameUtil.IsPlaying = false;

    protected override void OnDestroy() => Manager.UnInit();
}
