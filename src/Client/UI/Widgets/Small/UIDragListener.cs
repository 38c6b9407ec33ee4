using System.Numerics;
using Engine.Objects;
using Engine.UI.Pointers;

namespace Client.UI.Widgets.Small;

enum eDragEvent { Enter, Exit, Up, Down, Drag }

/// <summary>Hands all that a pointer does on this element to one callback, with the pointer's last movement.</summary>
sealed class UIDragListener : Behaviour, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerUpHandler, IDragHandler
{
    public Action<eDragEvent, Vector2>? OnDragEvent;

    public static UIDragListener Get(SceneObject obj) => obj.GetOrAdd<UIDragListener>();

    public void OnPointerEnter(PointerEvent e) => OnDragEvent?.Invoke(eDragEvent.Enter, e.Delta);
    public void OnPointerExit(PointerEvent e) => OnDragEvent?.Invoke(eDragEvent.Exit, e.Delta);
    public void OnPointerDown(PointerEvent e) => OnDragEvent?.Invoke(eDragEvent.Down, e.Delta);
    public void OnPointerUp(PointerEvent e) => OnDragEvent?.Invoke(eDragEvent.Up, e.Delta);
    public void OnDrag(PointerEvent e) => OnDragEvent?.Invoke(eDragEvent.Drag, e.Delta);
}
