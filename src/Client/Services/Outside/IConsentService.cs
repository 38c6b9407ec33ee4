namespace Client.Services.Outside;

/// <summary>The player's choice for one of the services that need consent.</summary>
readonly record struct ConsentRecord(string TemplateId, bool IsGranted);

/// <summary>The consent management service. It answers on the main thread.</summary>
interface IConsentService
{
    bool IsInitialized { get; }

    IReadOnlyList<ConsentRecord> Consents { get; }

    /// <summary>
    /// Starts the service with consent mediation on. onReady gets whether consent should be collected, and the player's country code.
    /// </summary>
    void Initialize(string settingsId, bool isDebug, Action<bool, string> onReady, Action<string> onError);

    /// <summary>Shows the consent dialog. onDismiss gets the name of what the player did, and the resulting records.</summary>
    void ShowFirstLayer(Action<string, IReadOnlyList<ConsentRecord>> onDismiss);
}
