namespace Client.Services;

/// <summary>The question of iOS whether the player may be tracked. No other system asks it, so it stays unanswered.</summary>
static class AppTrackingTransparency
{
    /// <summary>The player's answer; status 0 means "not determined".</summary>
    public readonly record struct AppTrackingCallBackData(int statusCode);

    /// <summary>Never called here. It would get the status.</summary>
    internal static Action<int>? _requestCallback;

    public static int status => DoGetAppTrackingAuthorizationStatus();

    public static int DoGetAppTrackingAuthorizationStatus() => 0;

    public static bool CanAppTrack() => false;

    public static void RequestAppTrackingAuthorization(Action<int>? requestCallback) => _requestCallback = requestCallback;
}
