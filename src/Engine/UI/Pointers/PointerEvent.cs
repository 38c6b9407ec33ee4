using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.UI.Pointers;

/// One pointer: the mouse with one of its buttons, or a finger. Handlers get it as it is at the time, and may change its
/// position for those that come after them. Positions are in pixels of the screen from its lower left corner.
public sealed class PointerEvent(int id, PointerButton button = PointerButton.Left)
{
    /// 0 is the mouse with its left button; fingers count from 1; the other buttons are -1 and -2.
    public int PointerId => id;
    public PointerButton Button => button;
    public Vector2 Position { get; set; }

    /// Since the last frame.
    public Vector2 Delta { get; set; }
    public Vector2 ScrollDelta { get; set; }

    /// What lies under it now.
    public UIHit Hit { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// The camera through which it was pressed.
    public Camera? PressCamera { get; internal set; }

    /// The camera of what it entered.
    public Camera? EnterCamera { get; internal set; }

    /// The object under it; all above that one count as entered, too.
    public SceneObject? Entered { get; internal set; }

    /// The object that took "down", until "up".
    public SceneObject? Pressed { get; internal set; }

    /// The object that is being dragged.
    public SceneObject? Dragged => IsDragging ? DragTarget : null;
    public bool IsDragging { get; internal set; }

    /// Set to false in OnPotentialDrag by what drags from the first pixel on.
    public bool UsesDragThreshold { get; set; }

    /// Would take the click and the drag.
    internal SceneObject? ClickTarget { get; set; }
    internal SceneObject? DragTarget { get; set; }

    /// The entered object and all above it.
    internal List<SceneObject> Around { get; } = [];

    /// Whatever handlers make of Position.
    internal Vector2 TruePosition { get; set; }

    internal void Forget()
    {
        Hit = default;
        PressCamera = EnterCamera = null;
        Entered = Pressed = ClickTarget = DragTarget = null;
        IsDragging = false;
        Around.Clear();
    }
}
