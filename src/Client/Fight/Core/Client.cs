using System.Numerics;
using Client.Common.Files;
using Client.Common.Timing;
using Client.Diagnostics.Statistics;
using Client.Presentation.Quality;
using Client.Script;
using Client.WorldMap.Marches;
using Engine;
using Engine.Devices;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Scenes;

namespace ZorvGame;

/// <summary>The host of the fight game, on the object "FightGame". It steps the battle logic and the presentation.</summary>
sealed partial class Client : Behaviour
{
    static Client? m_client;

    /// <summary>When set, the loader reads bundles directly from their addresses, bypassing the asset update.</summary>
    public static bool UseLocalAB;

    /// <summary>The host lives in the standalone fight scene and starts itself.</summary>
    [Setting] public bool isFightScene;

    /// <summary>The default stage starts as soon as loading ends.</summary>
    [Setting] public bool isTestMode = true;

    /// <summary>The prologue variant chosen on the A/B panel, or -1.</summary>
    [Setting] public int test_ABTest = -1;
    [Setting] public bool needPlayStartTimeline;

    /// <summary>The map that is used when a battle request has a map id below 1.</summary>
    [Setting] public int m_DefaultStageId = 1;
    [Setting] public bool m_cd;
    [Setting] public bool m_FreeMode = true;
    [Setting] public bool OpenRealtimeShadow = true;
    [Setting] public int SelectCharacterIndex = 1;

    // Settings of the battle camera. RunOffset, ShootOffset and RotateY have no effect: CameraMgr has its own values.
    [Setting] public Vector3 CameraOffset;
    [Setting] public bool CameraUseAnimator;
    [Setting] public Vector3 RunOffset;
    [Setting] public Vector3 ShootOffset;
    [Setting] public float RotateY;
    [Setting] public TopDownCameraConfig TopDownCameraConfig = new() { CameraHeight = 65, CameraDistance = -65 };

    /// <summary>Null until the fight game has started.</summary>
    public ClientInit? m_gameinit;

    /// <summary>The loading panel; null in a scene without "panel_init".</summary>
    public UIPanelResInit? m_uiResInit;

    /// <summary>Whether Init has run, so that the managers exist.</summary>
    public static bool HasStarted => m_client?.m_gameinit != null;

    /// <summary>Whether heroes shoot along their facing instead of at a target that is picked for them. False without a host.</summary>
    internal static bool IsFreeAim => Inst() is { m_FreeMode: true };

    public EnumDeviceLevel DeviceLevel { get; set; }

    /// <summary>The real time of the last fixed step, in seconds since the program started.</summary>
    public float FrameTime { get; private set; }

    public bool isFreeMode
    {
        get => m_FreeMode;
        set => m_FreeMode = value;
    }

    /// <summary>Null while the scene has no "FightGame" object with this component.</summary>
    public static Client? Inst()
    {
        if (m_client != null) return m_client;
        m_client = Scene.Find("FightGame")?.Get<Client>();
        m_client?.SetUp();
        Screen.SleepTimeout = -1;
        return m_client;
    }

    /// <summary>Switches shaders to their cheaper variants on low and medium devices.</summary>
    public static void PerformanceSettings() =>
        Globals.Values.SetKeyword("_LOWDEVICE_ON", DeviceManager.IsLowLevel() || DeviceManager.IsMediumLevel());

    /// <summary>Starts the fight game. Call it once in a process. The tables must be loaded.</summary>
    public void Init()
    {
        Clock.FixedDelta = EGameFSP.clientFrameMsTime / 1000.0;         // the frame timers count fixed steps, also before the first battle
        ExportDefine.m_prefix = "android";
        if (isFightScene) Debuger.LogRoutineError("", "游戏启动");
        else Debuger.LogInfo("", "游戏启动");
        m_gameinit = new ClientInit(this);
        m_gameinit.Init();
    }

    public void ClearLuaFG_Config_Cache()
    {
        foreach (var name in (string[])["fg_config.json", "maincity_fog.json"]) CFileUtil.DeleteFile(Path.Combine(Folders.Data, name));
    }

    public void ClearGameArchive() => GameArchiveMgr.ClearGameArchive();

    /// <summary>
    /// Ends the program ten seconds from now. Static, because the events of downloaded animations can call any other method.
    /// </summary>
    public static void Quit() => Loom.QueueOnMainThread(static () => Host.Quit(), 10);

    /// <summary>Does nothing: shadows follow no object.</summary>
    public void SetRealtimeShadowFollowTarget(SceneObject? target) { }

    void SetUp()
    {
        m_uiResInit = Scene.Find("panel_init")?.Add<UIPanelResInit>();
        m_uiResInit?.Init();
        m_uiResInit?.ShowPanel(true);
        m_uiResInit?.ShowPanel(false);
        if (DeviceManager.IsLowLevel()) DeviceLevel = EnumDeviceLevel.Low;
        else DeviceLevel = DeviceManager.IsHighLevel() ? EnumDeviceLevel.High : EnumDeviceLevel.Medium;
        EGameFSP.clientFrameRateMultiple = 2;
        OpenRealtimeShadow = false;
    }

    protected override void FirstStep()
    {
        if (!isFightScene || m_gameinit != null) return;
        Init();
        SceneObject.GetOrAdd<LuaManager>();
    }

    /// <summary>Steps the battle logic, and then starts the battle that has been requested since the last step.</summary>
    protected override void FixedStep()
    {
        FrameTime = (float)Clock.RealTime;
        GameServerManager.Instance.FixedUpdate();
        if (CGlobalCommonMgr.startMsg is not { } start || ClientInit.IsLoading) return;

        // The message is cleared first, so that a start that throws is not tried again at every step.
        CGlobalCommonMgr.startMsg = null;
        ClientInit.Deliver(start);
    }

    protected override void Step()
    {
        m_gameinit?.Update((float)Clock.Time, (float)Clock.Delta);
        GameClientMgr.Instance.Update((float)Clock.Time, (float)Clock.Delta);
        ProfileMgr.GetInstance().UpdateTime((float)Clock.UnscaledDelta);
        ArmyMoveMgr.Instance.Update();
    }

    protected override void LateStep() => GameClientMgr.Instance.LateUpdate((float)Clock.Time, (float)Clock.Delta);

    protected override void OnPause(bool paused)
    {
        ProfileMgr.GetInstance().OnApplicationPause(paused);
        if (HasStarted) GameServerManager.Instance.WaitForPlayer(paused, PauseHolder.Window);
    }
}
