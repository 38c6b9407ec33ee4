using System.Numerics;
using Engine.Inputs;
using Engine.Objects;

namespace Client.UI.Kit;

/// <summary>What the older widgets' input camera tells scripts about any object. The hooks outlive every window.</summary>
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
