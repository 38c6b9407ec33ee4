using System.Numerics;
using Client.Common;
using Client.Presentation.Rendering;
using Client.Resources;
using Client.UI.Widgets;
using Engine;
using Engine.Devices;
using Engine.Drawing;
using Engine.Objects;
using Engine.Scenes;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Pointers;
using Engine.UI.Texts;

namespace Client.UI.Framework;

/// <summary>
/// The root of the canvas UI: its camera, its canvas, the view layers and the pool of compiled windows.
/// It is made on first use, and outlives scene switches and reloads. Main thread only.
/// </summary>
sealed partial class ZVUIManager : Behaviour
{
    const string CameraName = "UICamera";

    static ZVUIManager? m_instance;

    bool m_inited, m_initing;
    Callback? m_onInitCompleted;
    RectTransform m_root = null!;
    Camera m_uiCamera = null!;
    Font? m_defaultFont;
    Sprite? m_noneSprite;
    ZVUILifeLast _lifeLast = null!;

    /// <summary>The camera in whose overlay stack the UI camera was put.</summary>
    Camera? _baseCamera;

    public static ZVUIManager Instance
    {
        get
        {
            if (m_instance is not null) return m_instance;
            m_instance = RectTransform.Create(Name).SceneObject.Add<ZVUIManager>();
            m_instance.CreateRootObject();
            return m_instance;
        }
    }

    public static new string Name => nameof(ZVUIManager);

    // These four are null while there is no root. They never make one.

    public static RectTransform? root => m_instance?.m_root;
    public static Camera? uiCamera => m_instance?.m_uiCamera;
    public static Sprite? noneSprite => m_instance?.m_noneSprite;
    public static Font? defaultFont => m_instance is null ? null : m_instance.m_defaultFont ??= LoadFont(null);

    /// <summary>
    /// The design height, and the width that gives the screen's aspect with it.
    /// On screens narrower than 1.7 to 1 the canvas itself is larger than this.
    /// </summary>
    public static int width { get; set; }
    public static int height { get; set; }

    public static float UIScale => height == 0 ? 0 : 2f / height;

    /// <summary>An empty name means the default font.</summary>
    public static Font? LoadFont(string? fontName) =>
        FontMgr.GetInsance().GetFont(string.IsNullOrEmpty(fontName) ? ZVUISettings.DefaultFontName : fontName);

    /// <summary>Makes the root and its window pool, unless they exist, and then calls back.</summary>
    public static void Init(Callback? onCompleted)
    {
        var manager = Instance;
        manager.m_onInitCompleted += onCompleted;
        if (manager.m_initing) return;
        if (!manager.m_inited)
        {
            manager.m_initing = true;
            manager.CreateBaseComponents();
            WindowPoolInit();
            manager.m_initing = false;
            manager.m_inited = true;
        }
        var waiting = manager.m_onInitCompleted;
        manager.m_onInitCompleted = null;
        waiting?.Invoke();
    }

    /// <summary>Deactivates every window. The windows stay loaded, and the root stays initialised.</summary>
    public static void UnInit()
    {
        foreach (var layer in GetAllLayerTrans())
        {
            for (var i = layer.ChildCount - 1; i >= 0; i--)
                if (i < layer.ChildCount) layer.Child(i).SceneObject.Active = false;        // a closing window may remove others
        }
    }

    /// <summary>Has the item called once, in the next late step.</summary>
    public static void AddLastLateUpdate(ILoadLateUpdate item) => m_instance?._lifeLast.AddLateUpdate(item);

    public static void RemoveLastLateUpdate(ILoadLateUpdate item) => m_instance?._lifeLast.RemoveLateUpdate(item);

    /// <summary>The canvas's size without the notch, in design units.</summary>
    public static Vector2 GetSafeScreenSize() => root is { } canvas ? ZVUIUtils.WithoutNotch(canvas.Rect.Size) : default;

    /// <summary>Gives a canvas units of the windows' size: they follow the screen's height, but on narrow screens its width.</summary>
    internal static void ScaleLikeWindows(Canvas canvas) => canvas.Get<CanvasScaler>()?.Match = ZVUIUtils.IsNarrow ? 0 : 1;

    void CreateRootObject()
    {
        SceneObject.SurvivesSceneSwitch = true;
        m_root = (RectTransform)Transform;
        CreateCamera();
        if (Scene.Find("ui_root")?.Get<Canvas>() is { } fightCanvas) fightCanvas.Camera = m_uiCamera;
        JoinMainCamera();

        var canvas = SceneObject.Add<Canvas>();
        canvas.Camera = m_uiCamera;
        SceneObject.Add<CanvasScaler>().ReferenceResolution = ZVUISettings.DesignSize;
        ScaleLikeWindows(canvas);
        if (ZVUIUtils.IsNarrow) Log.Info("ui", "[竖屏] 以宽度为基准校准Canvas");
        SceneObject.Add<CanvasRayCaster>();
        height = (int)ZVUISettings.DesignSize.Y;
        width = (int)MathF.Ceiling((float)Screen.Width * height / Screen.Height);

        m_noneSprite = BuiltIn.Load<Sprite>("ugui_empty_sprite");
        _lifeLast = SceneObject.Add<ZVUILifeLast>();
        InitViewLayer(["Closed", "Loading"]);
    }

    void CreateCamera()
    {
        var holder = RectTransform.Create(CameraName, m_root).SceneObject;
        m_uiCamera = holder.Add<Camera>();
        holder.Add<UpdateCamera>().Enabled = false;
        m_uiCamera.DrawsUI = true;
        m_uiCamera.Orthographic = true;
        m_uiCamera.Size = ZVUISettings.UiCameraOrthographicSize;
        m_uiCamera.Near = ZVUISettings.UiCameraNearClipPlane;
        m_uiCamera.Far = ZVUISettings.UiCameraFarClipPlane;
        m_uiCamera.CullingMask = 1 << Layers.UI;
        m_uiCamera.EventMask = 1 << Layers.UI;
        m_uiCamera.Depth = 1;
        m_uiCamera.Clear = ClearMode.Depth;
        m_uiCamera.Background = new Color(128 / 255f, 128 / 255f, 128 / 255f);
    }

    /// <summary>Makes the UI camera an overlay of the main camera, or a base camera if the scene has none.</summary>
    void JoinMainCamera()
    {
        _baseCamera = URPBaseCamera.GetInstance()?.GetCamera() ?? Camera.Main;
        m_uiCamera.IsOverlay = _baseCamera is not null;
        if (_baseCamera is not null && !_baseCamera.Overlays.Contains(m_uiCamera)) _baseCamera.Overlays.Add(m_uiCamera);
        URPBaseCamera.UpdateOverlayCamera();
    }

    protected override void FirstStep() => Init(null);

    protected override void LateStep()
    {
        hasEventCurFrame = false;
        // A scene switch destroyed the base camera, and nothing would draw its overlay any more.
        if (_baseCamera is not null && !_baseCamera.IsAlive()) JoinMainCamera();
    }

    protected override void OnQuit()
    {
        FontMgr.GetInsance().DestroyInst();
        SceneObject.Destroy();
        Forget();
    }

    protected override void OnDestroy() => Forget();

    void Forget()
    {
        if (!ReferenceEquals(m_instance, this)) return;
        m_instance = null;
        s_window_pool = null;
        m_layer_trans_list.Clear();
        m_view_layer_dict.Clear();
    }
}
