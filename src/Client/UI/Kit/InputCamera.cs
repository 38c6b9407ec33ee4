using System.Numerics;
using Engine.Inputs;
using Engine.Objects;

namespace Client.UI.Kit;

/// <summary>Global input callbacks of the older widget set, which scripts assign. They fire for any object and outlive every window.</summary>
static class InputCamera
{
    public static Action<SceneObject>? onClick, onDoubleClick, onDragStart, onDragEnd;
    public static Action<SceneObject, bool>? onHover, onPress, onSelect, onTooltip;
    public static Action<SceneObject, float>? onScroll;
    public static Action<SceneObject, Vector2>? onDrag;
    public static Action<SceneObject, SceneObject>? onDragOver, onDragOut, onDrop;
    public static Action<SceneObject, Key>? onKey;
    public static Action<Vector2>? onMouseMove;
}
