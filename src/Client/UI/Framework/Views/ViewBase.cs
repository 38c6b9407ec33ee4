using System.Collections;
using Client.Common;
using Client.Tools.Records;
using Client.UI.Facade;
using Engine;
using Engine.Drawing;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI.Pointers;

namespace Client.UI.Framework.Views;

/// <summary>
/// The behaviour on every window's root. It fits the window to the screen, runs its layout, calls the scripts' frame and
/// touch callbacks, and tells widgets when the window is shown or hidden. A window that is hidden by layer keeps running.
/// </summary>
partial class ViewBase : Behaviour
{
    /// <summary>The scripts' hook for all windows: true after a shown window changed its depth, false when one is disabled.</summary>
    static Callback<Transform, ViewBase, bool>? ProcessCameraCallback;

    public Callback? UpdateCallback, LateUpdateCallback;

    // Only scripts give these two a meaning.
    [Setting] public bool m_is_opaque_view;
    [Setting] public bool m_is_float_view;

    /// <summary>Left from the older kit's layout tool. Nothing fills it.</summary>
    internal RenderTree? m_render_tree { get; set; }

    readonly List<IUIWindowListener> windowListeners = [];
    Callback<Transform?>? m_touch_other_callback, m_touch_self_callback;
    Camera? m_camera;
    bool _firstOpenByLayer = true;

    /// <summary>When set, lists and groups that lie under no mask hide their items by moving them away, not by deactivating them.</summary>
    [Setting] public bool UseGameObjectActive { get; set; }

    public virtual bool OnMessage(string message, Hashtable? param) => true;

    public bool IsOpaqueView() => m_is_opaque_view;

    public bool IsFloatView() => m_is_float_view;

    // ---- camera and depth

    public static void SetCameraCallback(Callback<Transform, ViewBase, bool>? callback) => ProcessCameraCallback = callback;

    public void ProcessCamera(bool show_camera)
    {
        Init();
        ProcessCameraCallback?.Invoke(Transform, this, show_camera);
    }

    public Camera? GetViewCamera() => m_camera;

    /// <summary>The window's depth. All windows share one camera.</summary>
    public int GetCameraDepth() => ZVUINew.GetWinDepth(Transform);

    public int GetLayeredWinDepth() => ZVUINew.GetLayeredWinDepth(Transform);

    public int GetSiblingIndex() => Transform.SiblingIndex;

    public void SetCameraDepth(int depth) => SetWinDepth(depth);

    public void SetWinDepth(int depth)
    {
        ZVUIUtils.SetWinDepth(Transform, depth);
        if (SceneObject.Active) ProcessCamera(true);
    }

    public void SetWinAutoDepth(int min, int max)
    {
        ZVUIUtils.SetWinAutoDepth(Transform, min, max);
        if (SceneObject.Active) ProcessCamera(true);
    }

    public void SetWinZAxis(float zPosition) => Transform.LocalPosition = Transform.LocalPosition with { Z = zPosition };

    // ---- showing and hiding

    /// <summary>Hides the window for a while, or brings it back. The listeners aren't told.</summary>
    public void SetCameraActive(bool active) => ZVUIWindow.SetAdaptLayerTempShow(Transform, active);

    /// <summary>Not supported, since a window has no camera of its own: use SetCameraActive.</summary>
    public void SetCameraEnable(bool enabled) => Log.Error("ui", "无法调用到此函数，请修改实现逻辑");

    /// <summary>Shows or hides the window at trans, and tells this window's listeners in the order in which they registered.</summary>
    public void SetAdaptLayerShow(Transform? trans, bool isShow)
    {
        ZVUIWindow.SetAdaptLayerShow(trans, isShow);
        windowListeners.RemoveAll(static listener => !listener.IsAlive());
        using var listeners = PooledList<IUIWindowListener>.Rent();          // a copy, because a listener may register others
        listeners.Items.AddRange(windowListeners);
        foreach (var listener in listeners.Items)
        {
            if (!listener.IsAlive()) continue;
            if (isShow) listener.OnWindowOpen(_firstOpenByLayer);
            else listener.OnWindowClose();
        }
        if (isShow) _firstOpenByLayer = false;
    }

    public void AddWindowListener(IUIWindowListener listener)
    {
        if (!windowListeners.Contains(listener)) windowListeners.Add(listener);
    }

    public void RemoveWindowListener(IUIWindowListener listener) => windowListeners.Remove(listener);

    // ---- frames and touches

    /// <summary>The callback gets what a new touch hit outside this window, or null if it hit nothing.</summary>
    public void SetTouchOtherCallback(Callback<Transform?>? callback) => m_touch_other_callback = callback;

    /// <summary>The callback gets what a new touch hit inside this window.</summary>
    public void SetTouchSelfCallback(Callback<Transform?>? callback) => m_touch_self_callback = callback;

    /// <summary>For a reload: windows and the camera hook outlive the scripts, whose old environment stays open for a while.</summary>
    internal static void ReleaseScriptCallbacks()
    {
        ProcessCameraCallback = null;
        foreach (var view in new Each<ViewBase>(ZVUIManager.root, Reach.All))
        {
            view.UpdateCallback = null;
            view.LateUpdateCallback = null;
            view.m_touch_other_callback = null;
            view.m_touch_self_callback = null;
        }
        foreach (var hook in new Each<ViewBaseBefore>(ZVUIManager.root, Reach.All)) hook.UpdateKawaseMask = null;
    }

    protected override void Step()
    {
        UpdateCallback.CallAll();
        if ((m_touch_other_callback ?? m_touch_self_callback) is not null && Input.Touches is [{ Phase: TouchPhase.Began } touch, ..])
            TellTouch(touch);
    }

    void TellTouch(Touch touch)
    {
        if (!IsOn) return;          // the frame callback closed the window
        if (ZVUIManager.uiCamera == null)
        {
            m_touch_other_callback?.Invoke(null);
            m_touch_self_callback?.Invoke(null);
            return;
        }
        using var hits = PooledList<UIHit>.Rent();
        UIRays.Cast(touch.Position, hits.Items);
        var hit = hits.Items.Count > 0 ? hits.Items[0].SceneObject?.Transform : null;
        (Util.IsChild(Transform, hit) ? m_touch_self_callback : m_touch_other_callback)?.Invoke(hit);
    }

    protected override void LateStep() => LateUpdateCallback?.Invoke();

    protected override void OnDisable() => ProcessCamera(false);

    protected override void OnQuit() => ProcessCameraCallback = null;
}
