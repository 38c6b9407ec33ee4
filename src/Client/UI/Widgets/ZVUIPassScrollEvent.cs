using Client.UI.Framework.Handlers;
using Engine.Objects;
using Engine.UI.Pointers;

namespace Client.UI.Widgets;

/// <summary>Hands the drags that begin on a control to another object, usually the list behind it.</summary>
sealed class ZVUIPassScrollEvent : Behaviour, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    [Setting] public SceneObject? scrollObject;

    void IBeginDragHandler.OnBeginDrag(PointerEvent e) => Pass<IBeginDragHandler>(e, static (h, e) => h.OnBeginDrag(e));

    void IDragHandler.OnDrag(PointerEvent e) => Pass<IDragHandler>(e, static (h, e) => h.OnDrag(e));

    void IEndDragHandler.OnEndDrag(PointerEvent e) => Pass<IEndDragHandler>(e, static (h, e) => h.OnEndDrag(e));

    void Pass<T>(PointerEvent e, Action<T, PointerEvent> call) where T : class
    {
        if (scrollObject != null) PointerRelay.Pass(SceneObject, scrollObject, e, call);
    }
}
