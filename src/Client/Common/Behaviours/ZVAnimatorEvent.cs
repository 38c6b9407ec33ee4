using Engine.Objects;

namespace Client.Common.Behaviours;

/// <summary>Tells the scripts.</summary>
sealed class ZVAnimatorEvent : AnimatorEventRelay
{
    /// <summary>Gets message key, controller, event and the animated transform.</summary>
    static Action<string, string, string, Transform>? AnimAction;

    public static void SetAnimCallback(Action<string, string, string, Transform>? callback) => AnimAction = callback;

    protected override void Relay(string key, string controller, string event_id) => AnimAction?.Invoke(key, controller, event_id, Transform);
}
