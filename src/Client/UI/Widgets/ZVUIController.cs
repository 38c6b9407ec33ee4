using Client.Diagnostics;
using Client.Resources.Pools;
using Client.UI.Facade;
using Client.UI.Framework;
using Engine.Animating;
using Engine.Objects;

namespace Client.UI.Widgets;

/// <summary>
/// Loads an animator controller onto its object, and plays it by name. It pauses while its window is
/// hidden, and replays when that shows again.
/// </summary>
sealed class ZVUIController : Behaviour, IUIWindowListener, ILoadLateUpdate
{
    [Setting] public string m_controller_path = "";

    Animator? controller;
    string _curTrigger = "";

    bool HasLoaded => controller != null && controller.Controller != null;

    /// <summary>Only stores the path; an empty one is ignored. The first controller that has been loaded stays.</summary>
    public void SetControllerName(string? path)
    {
        if (string.IsNullOrEmpty(path)) return;
        if (HasLoaded && path != m_controller_path)
            Debuger.LogWarning($"[ZVUIController] '{SceneObject.Path}' keeps its first controller, '{m_controller_path}'. "
                + $"To play '{path}' instead, call ZVUINew.SetAnimator");
        m_controller_path = path;
    }

    public void LoadController()
    {
        ZVUIManager.RemoveLastLateUpdate(this);
        if (HasLoaded || m_controller_path == "") return;
        var wanted = m_controller_path;
        var name = Path.GetFileName(wanted);
        var (path, asset) = ZVUINew.Redirect(wanted, name, ZVUINew.GetControllerBundle(name));
        controller = SceneObject.GetOrAdd<Animator>();
        ResMgr.LoadController(path, asset, loaded => Take(loaded as AnimatorController, wanted));
    }

    /// <summary>The controller may have been downloaded first. If another one is wanted by now, that one is loaded.</summary>
    void Take(AnimatorController? loaded, string path)
    {
        if (this == null || controller == null || HasLoaded) return;
        if (path != m_controller_path)
        {
            LoadController();
            return;
        }
        controller.Controller = loaded;
        if (_curTrigger != "" && loaded != null) ZVUINew.SetAnimatorTrigger(_curTrigger, Transform);
    }

    /// <summary>Fires the trigger of this name and returns 0, or else plays the state of this name and returns its seconds.</summary>
    public float SetTrigger(string trigger)
    {
        _curTrigger = trigger.Trim();
        LoadController();
        if (!HasLoaded)
        {
            Debuger.LogError("[ZVUIController]GetComponent Animator null " + Name);
            return 0;
        }
        return ZVUINew.SetAnimatorTrigger(_curTrigger, Transform);
    }

    public float GetAnimatorStateSpeed(Animator? anim, string stateName) => ZVUINew.GetAnimatorStateSpeed(anim, stateName);

    public void OnLoadLateUpdate()
    {
        if (controller == null) LoadController();
        else if (_curTrigger != "") SetTrigger(_curTrigger);
    }

    public void OnWindowOpen(bool isFirstOpen)
    {
        if (isFirstOpen || controller == null) return;
        controller.Suspended = false;
        if (_curTrigger == "") _curTrigger = ZVUINew.PlayingClipName(controller) ?? "";
        if (_curTrigger != "") ZVUIManager.AddLastLateUpdate(this);
    }

    public void OnWindowClose()
    {
        if (controller != null) controller.Suspended = true;
    }

    protected override void Awake() => ZVUINew.RegisterUIWindowListener(Transform, this);

    protected override void OnEnable()
    {
        if (m_controller_path != "") ZVUIManager.AddLastLateUpdate(this);
    }

    protected override void OnDisable() => ZVUIManager.RemoveLastLateUpdate(this);

    protected override void OnDestroy() => ZVUINew.UnRegisterUIWindowListener(Transform, this);
}
