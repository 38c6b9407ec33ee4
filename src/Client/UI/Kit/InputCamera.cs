using System.Numerics;
using Engine.Inputs;
using Engine.Objects;

namespace Client.UI.Kit;

/// <summary>The older kit's input camera. Its static hooks tell scripts about touches on any object, and outlive every window.</summary>
sealed class InputCamera : Behaviour
{
    public static Action<SceneObject>? onClick, onDoubleClick, onDragStart, onDragEnd;
    public static Action<SceneObject, bool>? onHover, onPress, onSelect, onTooltip;
    public static Action<SceneObject, float>? onScroll;
    public static Action<SceneObject, Vector2>? onDrag;
    public static Action<SceneObject, SceneObject>? onDragOver, onDragOut, onDrop;
    public static Action<SceneObject, Key>? onKey;
    public static Action<Vector2>? onMouseMove;

    /// <summary>The layers whose objects it sends touches to, a bit each.</summary>
    [Setting] public int EventReceiverMask { get; set; } = -1;
}
