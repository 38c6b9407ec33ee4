using System.Numerics;
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Pointers;

namespace Client.UI.Widgets.Lists.Scrolling;

/// <summary>
/// A scroll rect that can lie inside another. The outer one gets those parts of a drag that this one can't use. Where the two scroll
/// in different axes, the start of a drag decides which of them it moves. The engine routes the mouse wheel by itself.
/// </summary>
class NestedScrollRect : ScrollRect
{
    ScrollRect? parentScrollRect;
    bool _passHorizontal = true, _passVertical = true;

    // In screen pixels: the pointer as it last came in, as the outer view sees it, and as this one sees it.
    Vector2 _lastPointer, _lastPassPos, _lastInnerPos;

    /// <summary>If set, a drag is never locked to one axis.</summary>
    [Setting] public bool crossScroll { get; set; }

    protected bool CanScroll => Horizontal || Vertical;

    protected override void Awake() => parentScrollRect = Transform.Parent?.SceneObject.GetAbove<ScrollRect>(activeOnly: false);

    protected override void OnBeginDrag(PointerEvent e)
    {
        _lastPointer = e.Position;
        _lastPassPos = e.Position;
        _lastInnerPos = e.Position;
        _passHorizontal = true;
        _passVertical = true;
        if (parentScrollRect is { } outer && !crossScroll && Horizontal != Vertical && outer.Horizontal != outer.Vertical
            && outer.Horizontal != Horizontal)
        {
            // One frame's movement of a mouse is a pixel or two, too little to tell the direction by.
            var way = Vector2.Abs(e.Position - e.PressPosition);
            _passHorizontal = way.X > way.Y;
            _passVertical = way.X <= way.Y;
        }
        if (PassOn<IBeginDragHandler>(e, static (h, e) => h.OnBeginDrag(e))) base.OnBeginDrag(e);
    }

    protected override void OnDrag(PointerEvent e)
    {
        if (PassOn<IDragHandler>(e, static (h, e) => h.OnDrag(e))) base.OnDrag(e);
    }

    protected override void OnEndDrag(PointerEvent e)
    {
        PassOn<IEndDragHandler>(e, static (h, e) => h.OnEndDrag(e));
        base.OnEndDrag(e);
    }

    protected override void LateStep()
    {
        // The inner list or button that passed the drag on has been hidden or destroyed, so it couldn't pass on the end.
        if (Holder is { IsDragging: false } ended) EndDrag(ended);
        if (this != null) base.LateStep();
    }

    /// <summary>Gives the outer view its share of the event, and leaves this view's share in it. Returns false if there is none.</summary>
    bool PassOn<T>(PointerEvent e, Action<T, PointerEvent> call) where T : class
    {
        if (parentScrollRect == null) return true;
        var takesPart = CanScroll && Content != null;
        if (takesPart)
        {
            CalculateScrollOffset(e);
            e.Position = _lastPassPos;
        }
        UIEvents.Execute(parentScrollRect.SceneObject, e, call);
        if (takesPart) e.Position = _lastInnerPos;
        return takesPart;
    }

    void CalculateScrollOffset(PointerEvent e)
    {
        var delta = e.Position - _lastPointer;
        View.TryGetLocalPoint(_lastPointer, e.PressCamera, out var from);
        View.TryGetLocalPoint(e.Position, e.PressCamera, out var to);
        _lastPointer = e.Position;

        // Where the content's lower left corner would lie after this step, seen from the viewport's.
        var corner = Content!.LocalPosition.AsVector2() + Content.Rect.Min - View.Rect.Min + to - from;
        var spare = corner + Content.Rect.Size - View.Rect.Size;
        if (_passHorizontal && (!Horizontal || corner.X > 0 || spare.X < 0)) _lastPassPos.X += delta.X;
        if (_passVertical && (!Vertical || corner.Y > 0 || spare.Y < 0)) _lastPassPos.Y += delta.Y;
        if (_passHorizontal) _lastInnerPos.X += delta.X;
        if (_passVertical) _lastInnerPos.Y += delta.Y;
    }
}
