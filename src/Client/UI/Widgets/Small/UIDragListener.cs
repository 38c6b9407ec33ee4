using System.Numerics;
using Engine.Objects;
using Engine.UI.Pointers;

namespace Client.UI.Widgets.Small;

enum eDragEvent { Enter, Exit, Up, Down, Drag }

/// <summary>
/// Hands all that a pointer does on this element to one callback, with the pointer's last movement. Of several fingers that press it, only
/// the last one releases it.
/// </summary>
sealed class UIDragListener : Behaviour, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerUpHandler, IDragHandler
{
    public Action<eDragEvent, Vector2>? OnDragEvent;

    public static UIDragListener Get(SceneObject obj) => obj.GetOrAdd<UIDragListener>();

    /// <summary>A finger that has stayed down while the element was hidden presses it again.</summary>
    protected override void OnEnable()
    {
        if (UIEvents.IsPressed(SceneObject)) OnDragEvent?.Invoke(eDragEvent.Down, default);
    }

    public void OnPointerEnter(PointerEvent e) => OnDragEvent?.Invoke(eDragEvent.Enter, e.Delta);
    public void OnPointerExit(PointerEvent e) => OnDragEvent?.Invoke(eDragEvent.Exit, e.Delta);
    public void OnPointerDown(PointerEvent e) => OnDragEvent?.Invoke(eDragEvent.Down, e.Delta);
    public void OnDrag(PointerEvent e) => OnDragEvent?.Invoke(eDragEvent.Drag, e.Delta);

    public void OnPointerUp(PointerEvent e)
    {
        if (!UIEvents.IsPressed(SceneObject)) OnDragEvent?.Invoke(eDragEvent.Up, e.Delta);
    }
}
