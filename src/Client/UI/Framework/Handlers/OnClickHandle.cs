using Client.Common;
using Engine.Objects;

namespace Client.UI.Framework.Handlers;

/// <summary>Turns a click on a button of the older kit into the message "plugin:action_" + the button's name.</summary>
sealed class OnClickHandle : Behaviour
{
    /// <summary>Only OnClick, OnPress and OnRelease ever fire.</summary>
    public enum Trigger { OnClick, OnMouseOver, OnMouseOut, OnPress, OnRelease, OnDoubleClick }

    static Callback<string, Transform, float, string>? ClickCallback;

    [Setting] public Trigger trigger;

    // These two are passed on to the scripts' callback.
    [Setting] public float delay;
    [Setting] public string style = "";

    Callback? ClickPreAction;

    /// <summary>The callback gets key, button, delay and style of each click in a script window or a scene.</summary>
    public static void SetClickCallback(Callback<string, Transform, float, string>? callback) => ClickCallback = callback;

    /// <summary>The action runs right before this button's message is sent.</summary>
    public void SetClickPreAction(Callback? action) => ClickPreAction = action;

    public void OnClick() => FireOn(Trigger.OnClick);

    public void OnPress(bool isPressed) => FireOn(isPressed ? Trigger.OnPress : Trigger.OnRelease);

    void FireOn(Trigger cause)
    {
        if (!Enabled || trigger != cause) return;
        var button = Transform;
        if (!InputRoute.KitClick.TryAddress(button, out var message)) return;
        ClickPreAction.CallAll();
        if (message.IsForScript) ClickCallback?.Invoke(message.ScriptKey, button, delay, style);
        else message.Broadcast();
    }
}
