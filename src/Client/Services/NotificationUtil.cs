using Client.Common;

namespace Client.Services;

/// <summary>Stand-in for push notifications.</summary>
static class NotificationUtil
{
    /// <summary>Asks for the device's push token. A desktop has none, so the callback gets "".</summary>
    public static void ServerNotification(Callback<string>? tokenCallback) => tokenCallback?.Invoke("");

    public static void ResetBadgeNumber() => StandIn.Note("The badge number is reset");
}
