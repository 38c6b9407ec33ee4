using System.Collections;

namespace Client.Services;

/// <summary>Stand-in for the analytics service, which doesn't exist on desktops.</summary>
static class FirebaseUtil
{
    /// <summary>The analytics service's id for this installation.</summary>
    public static string FirebaseId { get; private set; } = "";

    public static bool CanLogEvent { get; set; } = true;

    public static void Init() => StandIn.Note("Analytics starts");

    public static void LogEvent(string eventName, Hashtable? parameters)
    {
        if (CanLogEvent) StandIn.Note($"Analytics event {eventName} with {parameters?.Count ?? 0} parameters");
    }

    public static bool IsInitFinished() => true;

    public static bool IsAvailable() => true;

    public static void SetReportAgentCallback(Action callback) => callback();

    public static string GetFirebaseAppId() => "";
}
