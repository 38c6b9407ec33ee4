using Client.Common;
using Client.UI.Framework.Handlers;
using Engine.Objects;
using Engine.UI.Pointers;

namespace Client.UI.Widgets;

/// <summary>
/// Turns the press and the release of a canvas control into the message "plugin:action_press_" + the control's name.
/// Only scripts can tell the two apart.
/// </summary>
sealed class ZVUIOnPressHandle : Behaviour, IPointerDownHandler, IPointerUpHandler
{
    static Callback<string, Transform, bool>? PressAction;

    public static void SetPressCallback(Callback<string, Transform, bool>? callback) => PressAction = callback;

    public void OnPointerDown(PointerEvent? e) => HandlePress(true);

    public void OnPointerUp(PointerEvent? e) => HandlePress(false);

    void HandlePress(bool isPressed)
    {
        if (!InputRoute.Press.TryAddress(Transform, out var message)) return;
        if (message.IsForScript) PressAction?.Invoke(message.ScriptKey, Transform, isPressed);
        else message.Broadcast();
    }
}
