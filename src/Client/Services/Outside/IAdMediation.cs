namespace Client.Services.Outside;

enum InterstitialEvent { Loaded, LoadFailed, FailedToDisplay, Hidden }

/// <summary>The ad mediation service. It answers on the main thread.</summary>
interface IAdMediation
{
    bool IsInitialized { get; }

    /// <summary>False until the service has started.</summary>
    bool IsInGdprRegion { get; }

    /// <summary>Hears what becomes of interstitials, with the ad unit and an error code.</summary>
    Action<InterstitialEvent, string, int>? InterstitialListener { set; }

    /// <summary>Starts the service with its creative debugger off. If the start fails, nothing is called.</summary>
    void Initialize(string sdkKey, bool isVerbose, IReadOnlyDictionary<string, string> extraParameters, Action onReady);

    void SetUserId(string userId);
    void LoadInterstitial(string adUnit);
    bool IsInterstitialReady(string adUnit);
    void ShowInterstitial(string adUnit);
    void ShowMediationDebugger();
}
