using Client.App;
using Client.Common;
using Client.Diagnostics;
using Client.Services.Outside;
using Engine;

namespace Client.Services.Consent;

/// <summary>
/// The ad mediation service: its start, which tells the consent flow the player's region, and interstitial adverts. Main thread only.
/// </summary>
static class MaxSDKUtil
{
    const string Channel = "ads";

    static Callback? s_waiting;
    static Callback<string>? s_loaded, s_dismissed;
    static Callback<string, int>? s_loadFailed, s_failedToDisplay;

    static IAdMediation Service => OutsideServices.Current.Ads;
    static string InterstitialAdUnitId => OutsideServices.Settings.InterstitialAdUnit;

    /// <summary>Calls back when the service is ready; never, if it fails to start.</summary>
    public static void Init(Callback? callback, Dictionary<string, string>? extraParams)
    {
        if (Service.IsInitialized)
        {
            callback?.Invoke();
            Progress(SDK_LOG_MAXSDK_INIT_STEP.HAS_INIT);
            return;
        }
        Log.RoutineError(Channel, "MaxSDKUtil Init -----");
        Progress(SDK_LOG_MAXSDK_INIT_STEP.START);
        s_waiting += callback;
        Service.Initialize(OutsideServices.Settings.AdsKey, isVerbose: !Const.IS_RELEASE, extraParams ?? [], static () =>
        {
            Log.RoutineError(Channel, "MAX SDK Initialized");
            Progress(SDK_LOG_MAXSDK_INIT_STEP.SUCCESS);
            (var waiting, s_waiting) = (s_waiting, null);
            waiting.CallAll();
        });
    }

    public static void UnInit() { }

    public static void SetUserId(string userId)
    {
        Log.RoutineError(Channel, "MAX SDK SetUserId:" + userId);
        Service.SetUserId(userId);
    }

    /// <summary>Adds listeners. All get the ad unit, and those of failures an error code too.</summary>
    public static void SetInterstitialAdCallback(
        Callback<string>? loadedCallback, Callback<string, int>? loadFailedCallback, Callback<string, int>? failedToDisplayCallback,
        Callback<string>? dismissCallback)
    {
        if (!IsReady()) return;
        s_loaded += loadedCallback;
        s_dismissed += dismissCallback;
        s_loadFailed += loadFailedCallback;
        s_failedToDisplay += failedToDisplayCallback;
        Service.InterstitialListener = static (what, adUnit, code) =>
        {
            const string Name = "an interstitial";
            if (what == InterstitialEvent.Loaded) s_loaded.CallAll(adUnit, Name);
            else if (what == InterstitialEvent.Hidden) s_dismissed.CallAll(adUnit, Name);
            else if (what == InterstitialEvent.LoadFailed) s_loadFailed.CallAll(adUnit, code, Name);
            else s_failedToDisplay.CallAll(adUnit, code, Name);
        };
    }

    public static void LoadInterstitial()
    {
        if (IsReady()) Service.LoadInterstitial(InterstitialAdUnitId);
    }

    public static void ShowInterstitialAd(Callback? noReadyCallback)
    {
        if (!IsReady()) return;
        if (Service.IsInterstitialReady(InterstitialAdUnitId)) Service.ShowInterstitial(InterstitialAdUnitId);
        else noReadyCallback?.Invoke();
    }

    internal static void ShowMediationDebugger() => Service.ShowMediationDebugger();

    internal static void ReleaseScriptCallbacks()
    {
        s_waiting = null;
        s_loaded = null;
        s_dismissed = null;
        s_loadFailed = null;
        s_failedToDisplay = null;
    }

    static bool IsReady()
    {
        if (!Service.IsInitialized) Log.RoutineError(Channel, "MaxSdk is not initialized");
        return Service.IsInitialized;
    }

    static void Progress(SDK_LOG_MAXSDK_INIT_STEP step) =>
        LogManager.CBLogProcess((int)SDK_LOG_PROCESS.MAXSDK_INIT, (int)SDK_LOG_SUCCESS.SUCCESS, (int)step);
}
