using System.Numerics;
using Client.Services;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Scenes;

namespace ZorvGame;

/// <summary>The host of the fight game, on the object "FightGame".</summary>
sealed class Client : Behaviour
{
    static Client? m_client;

    /// <summary>The host lives in the standalone fight scene and starts itself.</summary>
    [Setting] public bool isFightScene;

    /// <summary>The default stage starts as soon as loading ends.</summary>
    [Setting] public bool isTestMode = true;

    /// <summary>The prologue variant chosen on the A/B panel, or -1.</summary>
    [Setting] public int test_ABTest = -1;
    [Setting] public bool needPlayStartTimeline;

    /// <summary>The map of every start whose map id is below 1.</summary>
    [Setting] public int m_DefaultStageId = 1;
    [Setting] public bool m_cd;
    [Setting] public bool m_FreeMode = true;
    [Setting] public bool OpenRealtimeShadow = true;
    [Setting] public int SelectCharacterIndex = 1;

    // The battle camera takes these over; the last three only in its debug mode.
    [Setting] public Vector3 CameraOffset;
    [Setting] public bool CameraUseAnimator;
    [Setting] public Vector3 RunOffset;
    [Setting] public Vector3 ShootOffset;
    [Setting] public float RotateY;

    /// <summary>Null until the fight game has started.</summary>
    public ClientInit? m_gameinit;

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
        if (m_client == null) m_client = Scene.Find("FightGame")?.Get<Client>();
        return m_client;
    }

    /// <summary>Switches shaders to their cheaper variants on low and medium devices.</summary>
    public static void PerformanceSettings() => Globals.Values.SetKeyword("_LOWDEVICE_ON", DeviceManager.IsLowLevel() || DeviceManager.IsMediumLevel());

    /// <summary>Steps the battle logic, and then starts the battle that has been requested since the last step.</summary>
    protected override void FixedStep()
    {
        FrameTime = (float)Clock.RealTime;
        GameServerManager.Instance.FixedUpdate();
        if (CGlobalCommonMgr.startMsg is not { } start) return;

        // Taken out first, so that a start that throws is not tried again at every step.
        CGlobalCommonMgr.startMsg = null;
        start.OnRecv();
    }
}
