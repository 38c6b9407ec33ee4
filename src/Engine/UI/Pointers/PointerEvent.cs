using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.UI.Pointers;

/// <summary>
/// One pointer: the mouse with one of its buttons, or a finger. Handlers get it as it is at the time, and may change its
/// position for those that come after them. Positions are in pixels of the screen from its lower left corner.
/// </summary>
public sealed class PointerEvent(int id, PointerButton button = PointerButton.Left)
{
    /// <summary>0 is the mouse with its left button; fingers count from 1; the other buttons are -1 and -2.</summary>
    public int PointerId => id;
    public PointerButton Button => button;
    public Vector2 Position { get; set; }

    /// <summary>Since the last frame.</summary>
    public Vector2 Delta { get; set; }
    public Vector2 ScrollDelta { get; set; }

    /// <summary>What lies under it now.</summary>
    public UIHit Hit { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>The camera through which it was pressed.</summary>
    public Camera? PressCamera { get; internal set; }

    /// <summary>The camera of what it entered.</summary>
    public Camera? EnterCamera { get; internal set; }

    /// <summary>The object under it; all above that one count as entered, too.</summary>
    public SceneObject? Entered { get; internal set; }

    /// <summary>The object that took "down", until "up".</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>The object that is being dragged.</summary>
    public SceneObject? Dragged => IsDragging ? DragTarget : null;
    public bool IsDragging { get; internal set; }

    /// <summary>Set to false in OnPotentialDrag by what drags from the first pixel on.</summary>
    public bool UsesDragThreshold { get; set; }

    /// <summary>Would take the click and the drag.</summary>
    internal SceneObject? ClickTarget { get; set; }
    internal SceneObject? DragTarget { get; set; }

    /// <summary>The entered object and all above it.</summary>
    internal List<SceneObject> Around { get; } = [];

    /// <summary>Whatever handlers make of Position.</summary>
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
