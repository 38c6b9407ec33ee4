namespace Client.Services.Outside;

/// <param name="CustomData">A JSON object that the support agent sees.</param>
sealed record SupportUser(string? Name, string? ServerId, string Tags, string CustomData);

enum SupportEvent { Initialized, LoggedIn, MessageArrived }

/// <summary>The customer support service.</summary>
interface ISupport
{
    /// <summary>
    /// Starts the service. The listener replaces an earlier one; it gets each event with its JSON text, on a thread of the service.
    /// </summary>
    void Initialize(string domain, string appId, Action<SupportEvent, string> listener);

    void LogIn(string? userId, SupportUser? user);
    void UpdateUser(SupportUser user);
    void SetLanguage(string? language);
    void Show(string entranceId, string? welcomeMessage);

    /// <summary>The count comes as the event MessageArrived.</summary>
    void FetchUnreadCount();
}
