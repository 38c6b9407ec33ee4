/*
 * Plays the ad mediation without an advert: calls are noted, and their results come later through
 * onReady or InterstitialListener. A load that doesn't fail sets _isLoaded, whichever ad unit it
 * names, and a show clears it. So a further show needs a further load before IsInterstitialReady
 * says yes.
 */
using Client.Services.Outside;

namespace Launcher.Services;

sealed class AdsStandIn() : StandIn("ads"), IAdMediation
{
    const int NoFill = 204, DisplayFailed = -4205;

    bool _isLoaded;

    public bool ReportsGdpr { get; set; }
    public bool IsInitialized { get; private set; }
    public bool IsInGdprRegion => IsInitialized && ReportsGdpr;
    public Action<InterstitialEvent, string, int>? InterstitialListener { get; set; }

    public void Initialize(string sdkKey, bool isVerbose, IReadOnlyDictionary<string, string> extraParameters, Action onReady)
    {
        Note("start with " + List(extraParameters));
        Answer(outcome =>
        {
            // Cancel counts as a failed start here. A start that has succeeded isn't undone, so a
            // later one with Fail still calls onReady.
            IsInitialized |= outcome == Outcome.Succeed;
            if (IsInitialized) onReady();
        });
    }

    public void SetUserId(string userId) => Note("user " + userId);

    public void LoadInterstitial(string adUnit)
    {
        Note("load an interstitial");
        Answer(outcome =>
        {
            _isLoaded = outcome != Outcome.Fail;
            InterstitialListener?.Invoke(_isLoaded ? InterstitialEvent.Loaded : InterstitialEvent.LoadFailed, adUnit,
                _isLoaded ? 0 : NoFill);
        });
    }

    public bool IsInterstitialReady(string adUnit) => _isLoaded;

    public void ShowInterstitial(string adUnit)
    {
        // Cleared before the question, so that the advert is used up even if the outcome is
        // Silent.
        _isLoaded = false;
        Note("show an interstitial");
        Ask("An interstitial advert", outcome =>
            InterstitialListener?.Invoke(outcome == Outcome.Fail ? InterstitialEvent.FailedToDisplay : InterstitialEvent.Hidden, adUnit,
                outcome == Outcome.Fail ? DisplayFailed : 0));
    }

    public void ShowMediationDebugger() => Note("show the debugger");
}
