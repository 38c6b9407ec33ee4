using Client.Common;
using Engine;

namespace Client.Services.Analytics;

/// <summary>The push token for scripts. The badge and local notifications exist only on iOS, so those calls do nothing.</summary>
static class NotificationUtil
{
    public static int m_badge_num;

    /// <summary>Calls back with the push token once it is known.</summary>
    public static void ServerNotification(Callback<string>? TokenCallback) => ServerNotificationFireBase(TokenCallback);

    public static void ServerNotificationFireBase(Callback<string>? TokenCallback) => FirebaseUtil.GetTokenId(token =>
    {
        Log.RoutineError("analytics", "NotificationUtil GetAndSendNotiToken success ");
        TokenCallback?.Invoke(token);
    });

    public static void ResetBadgeCount() => m_badge_num = 0;

    public static void ResetBadgeNumber() { }

    public static void Notification(long time, string? str_notify, string? alertAction) { }
}
