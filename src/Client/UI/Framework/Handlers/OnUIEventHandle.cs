using System.Numerics;
using Client.Common;
using Engine.Objects;
using Engine.UI.Pointers;

namespace Client.UI.Framework.Handlers;

/// <summary>
/// Relays the older kit's events and the canvas's pointer events to delegates, which get this object first.
/// It can also pass the canvas's events on to the objects below it.
/// </summary>
sealed class OnUIEventHandle : Behaviour, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler, IBeginDragHandler,
    IDragHandler, IEndDragHandler
{
    public Action<SceneObject>? onClick, onDragStart, onDragEnd;
    public Action<SceneObject, bool>? onPress;
    public Action<SceneObject, float>? onScroll;
    public Action<SceneObject, Vector2>? onDrag;
    public Action<SceneObject, SceneObject?>? onDragOver, onDragOut;

    [Setting] public bool eventThrough;

    /// <summary>How many objects below get a passed event; -1 is all of them.</summary>
    [Setting] public int raycastThroughBreakCount = -1;

    /// <summary>Stays set until the next press, so that the click which ends a drag is swallowed.</summary>
    bool _isDragging;

    public void OpenEventThrough() => eventThrough = true;

    public void CloseEventThrough() => eventThrough = false;

    // ---- the older kit calls these by name

    void OnClick() => onClick.CallAll(SceneObject);

    void OnPress(bool isPressed) => onPress.CallAll(SceneObject, isPressed);

    void OnScroll(float delta) => onScroll?.Invoke(SceneObject, delta);

    void OnDragStart() => onDragStart.CallAll(SceneObject);

    void OnDrag(Vector2 delta) => onDrag.CallAll(SceneObject, delta);

    void OnDragOver(SceneObject? other) => onDragOver?.Invoke(SceneObject, other);

    void OnDragOut(SceneObject? other) => onDragOut?.Invoke(SceneObject, other);

    void OnDragEnd() => onDragEnd.CallAll(SceneObject);

    // ---- the canvas's events

    void IPointerDownHandler.OnPointerDown(PointerEvent e)
    {
        _isDragging = false;
        OnPress(true);
        RaycastThrough<IPointerDownHandler>(e, static (h, e) => h.OnPointerDown(e));
    }

    void IPointerUpHandler.OnPointerUp(PointerEvent e)
    {
        OnPress(false);
        RaycastThrough<IPointerUpHandler>(e, static (h, e) => h.OnPointerUp(e));
    }

    void IPointerClickHandler.OnPointerClick(PointerEvent e)
    {
        if (_isDragging) return;
        OnClick();
        RaycastThrough<IPointerClickHandler>(e, static (h, e) => h.OnPointerClick(e));
    }

    void IBeginDragHandler.OnBeginDrag(PointerEvent e)
    {
        _isDragging = true;
        OnDragStart();
        RaycastThrough<IBeginDragHandler>(e, static (h, e) => h.OnBeginDrag(e));
    }

    void IDragHandler.OnDrag(PointerEvent e)
    {
        OnDrag(e.Delta);
        RaycastThrough<IDragHandler>(e, static (h, e) => h.OnDrag(e));
    }

    void IEndDragHandler.OnEndDrag(PointerEvent e)
    {
        OnDragEnd();
        RaycastThrough<IEndDragHandler>(e, static (h, e) => h.OnEndDrag(e));
    }

    void RaycastThrough<T>(PointerEvent e, Action<T, PointerEvent> call) where T : class
    {
        if (!eventThrough || !this.IsAlive()) return;
        var self = SceneObject;
        var isBelow = false;
        var left = raycastThroughBreakCount;
        using var hits = PointerRelay.HitsUnder(e);
        foreach (var hit in hits.Items)
        {
            if (hit.SceneObject is not { } item) continue;
            if (item == self) isBelow = true;
            else if (isBelow && item != e.Hit.SceneObject)
            {
                if (left-- == 0) break;
                PointerRelay.Pass(self, item, e, call);
            }
        }
    }
}
