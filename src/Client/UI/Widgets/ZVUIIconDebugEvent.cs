using Client.Common;
using Client.UI.Framework.Handlers;
using Engine.Frames;
using Engine.Objects;
using Engine.UI.Pointers;

namespace Client.UI.Widgets;

/// <summary>
/// Detects a long press on an icon whose picture is missing. It passes all events on, so the button below the icon still works.
/// </summary>
sealed class ZVUIIconDebugEvent : Behaviour, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler
{
    const float Idle = -1;

    /// <summary>The backdrop that closes a window. It must not get the events of an icon above it.</summary>
    const string BackdropName = "bg_empty_btn";

    /// <summary>Called when the press has lasted triggerTime.</summary>
    public Callback<Transform>? callback;

    /// <summary>Called at every release.</summary>
    public Callback<Transform>? cancelCallback;

    [Setting] public float triggerTime = 0.5f;

    /// <summary>The icon keeps its graphic's former RaycastTarget here.</summary>
    [Setting] public bool previousRaycastTarget;

    /// <summary>The seconds that the press must still last.</summary>
    float _pressCD = Idle;

    bool _eventPassing;

    public void OnPointerDown(PointerEvent e)
    {
        _pressCD = triggerTime;
        RaycastThrough<IPointerDownHandler>(e, static (h, e) => h.OnPointerDown(e));
    }

    public void OnPointerUp(PointerEvent e)
    {
        _pressCD = Idle;
        RaycastThrough<IPointerUpHandler>(e, static (h, e) => h.OnPointerUp(e));
        if (this.IsAlive()) cancelCallback?.Invoke(Transform);
    }

    public void OnPointerClick(PointerEvent e) => RaycastThrough<IPointerClickHandler>(e, static (h, e) => h.OnPointerClick(e));

    protected override void Step()
    {
        if (_pressCD < 0) return;
        _pressCD -= (float)Clock.Delta;
        if (_pressCD > 0) return;
        _pressCD = Idle;
        callback?.Invoke(Transform);
    }

    protected override void OnDisable() => _pressCD = Idle;

    void RaycastThrough<T>(PointerEvent e, Action<T, PointerEvent> call) where T : class
    {
        if (_eventPassing) return;
        _eventPassing = true;
        using var hits = PointerRelay.HitsUnder(e);
        foreach (var hit in hits.Items)
        {
            if (hit.SceneObject is not { Name: not BackdropName } item || item == SceneObject || item == e.Hit.SceneObject) continue;
            PointerRelay.Pass(SceneObject, item, e, call);
            break;
        }
        _eventPassing = false;
    }
}
