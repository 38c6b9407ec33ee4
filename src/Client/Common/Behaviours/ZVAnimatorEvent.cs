using Engine.Objects;

namespace Client.Common.Behaviours;

/// <summary>Relays animation events to a script callback.</summary>
sealed class ZVAnimatorEvent : AnimatorEventRelay
{
    /// <summary>The callback's arguments are the message key, the controller name, the event id and the animated transform.</summary>
    static Action<string, string, string, Transform>? AnimAction;

    public static void SetAnimCallback(Action<string, string, string, Transform>? callback) => AnimAction = callback;

    protected override void Relay(string key, string controller, string event_id) =>
        AnimAction?.Invoke(key, controller, event_id, Transform);
}
