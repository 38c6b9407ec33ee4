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

    /// <summary>Only stores the path; an empty one is ignored.</summary>
    public void SetControllerName(string? path)
    {
        if (!string.IsNullOrEmpty(path)) m_controller_path = path;
    }

    public void LoadController()
    {
        ZVUIManager.RemoveLastLateUpdate(this);
        // A controller whose bundle was still being downloaded is asked for again.
        if (controller != null && controller.Controller != null || m_controller_path == "") return;
        var name = Path.GetFileName(m_controller_path);
        var (path, asset) = ZVUINew.Redirect(m_controller_path, name, ZVUINew.GetControllerBundle(name));
        controller = SceneObject.GetOrAdd<Animator>();
        controller.Controller = ResMgr.GetController(path, SceneObject, asset) as AnimatorController;
    }

    /// <summary>Fires the trigger of this name and returns 0, or else plays the state of this name and returns its seconds.</summary>
    public float SetTrigger(string trigger)
    {
        LoadController();
        if (controller == null || controller.Controller == null)
        {
            Debuger.LogError("[ZVUIController]GetComponent Animator null " + Name);
            return 0;
        }
        _curTrigger = trigger.Trim();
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
