using System.Numerics;
using Client.Common;
using Engine.Objects;

namespace Client.UI.Framework.Handlers;

/// <summary>
/// Turns each drag step of the older kit into the message "plugin:action_drag_" + the object's name, even while it is disabled.
/// Both the bus and the scripts' callback get it, whoever the owner is.
/// </summary>
sealed class OnDragHandle : Behaviour
{
    static Callback<string, Transform, Vector2>? DragAction;

    public static void SetDragCallback(Callback<string, Transform, Vector2>? callback) => DragAction = callback;

    public void OnDrag(Vector2 delta)
    {
        var handle = Transform;
        if (!InputRoute.KitDrag.TryAddress(handle, out var message, delta)) return;
        message.Broadcast();
        DragAction?.Invoke(message.ScriptKey, handle, delta);
    }
}
