using Client.Common;
using Engine.Objects;

namespace Client.UI.Framework.Handlers;

/// <summary>
/// Turns the press and the release of a button of the older kit into the message "plugin:action_press_" + the button's name.
/// Only scripts can tell the two apart.
/// </summary>
sealed class OnPressHandle : Behaviour
{
    static Callback<string, Transform, bool>? PressAction;

    public static void SetPressCallback(Callback<string, Transform, bool>? callback) => PressAction = callback;

    public void OnPress(bool isPressed)
    {
        if (!Enabled || !InputRoute.KitPress.TryAddress(Transform, out var message)) return;
        if (message.IsForScript) PressAction?.Invoke(message.ScriptKey, Transform, isPressed);
        else message.Broadcast();
    }
}
