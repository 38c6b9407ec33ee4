using Client.Common;
using Client.Diagnostics;
using Client.Services.Outside;
using Engine;

namespace Client.Services.Analytics;

/// <summary>The social network's start, and its app events, which are dropped until it has started. Main thread only.</summary>
static class StatFacebook
{
    const string Channel = "social", Trace = "TrackMATAction[Facebook]:";

    static Callback? fbLoginCallback;

    static ISocialNetwork Service => OutsideServices.Current.Social;

    public static void Init()
    {
        Progress(SDK_LOG_FACEBOOK_INIT_STEP.START);
        if (Service.IsInitialized)
        {
            Failure(SDK_LOG_FACEBOOK_INIT_FAIL_REASON.HAS_INITED);
            Log.Info(Channel, "send facebook activate app");
            Service.ActivateApp();
            Progress(SDK_LOG_FACEBOOK_INIT_STEP.ACTIVATED);
            return;
        }
        Log.Info(Channel, "start init facebook");
        Service.Initialize(OnStarted);
    }

    public static string GetFacebookAppId() => Service.AppId;

    public static string GetFacebookClientToken() => Service.ClientToken;

    /// <summary>Calls back when the service's start has ended. It replaces a callback that is still waiting.</summary>
    public static void SetFBLoginCallback(Callback? callback)
    {
        if (Service.IsInitialized) callback?.Invoke();
        else fbLoginCallback = callback;
    }

    public static void LogEvent(string name, float? valueToSum = null)
    {
        if (!Service.IsInitialized) return;
        Service.LogAppEvent(name, valueToSum);
        LogUtil.OperateLog(Trace + name);
    }

    public static void LogPurchase(float logPurchase, string currency, Dictionary<string, object>? parameters)
    {
        if (!Service.IsInitialized) return;
        Service.LogPurchase(logPurchase, currency, parameters);
        LogUtil.OperateLog(FormattableString.Invariant($"{Trace}Purchase:{logPurchase}"));
    }

    internal static void ReleaseScriptCallbacks() => fbLoginCallback = null;

    static void OnStarted()
    {
        if (Service.IsInitialized)
        {
            Log.RoutineError(Channel, "[SDKINFO][Facebook] FB.AppId = " + Service.AppId);
            Log.Info(Channel, "init facebook suc");
            Progress(SDK_LOG_FACEBOOK_INIT_STEP.INITED);
            Service.ActivateApp();
            Log.Info(Channel, "ActivateApp facebook suc");
            Progress(SDK_LOG_FACEBOOK_INIT_STEP.ACTIVATED);
        }
        else Failure(SDK_LOG_FACEBOOK_INIT_FAIL_REASON.Unknown);
        (var waiting, fbLoginCallback) = (fbLoginCallback, null);
        waiting?.Invoke();
    }

    static void Progress(SDK_LOG_FACEBOOK_INIT_STEP step) =>
        LogManager.CBLogProcess((int)SDK_LOG_PROCESS.FACEBOOK_INIT, (int)SDK_LOG_SUCCESS.SUCCESS, (int)step);

    static void Failure(SDK_LOG_FACEBOOK_INIT_FAIL_REASON reason) =>
        LogManager.CBLogProcess((int)SDK_LOG_PROCESS.FACEBOOK_INIT, (int)SDK_LOG_SUCCESS.FAIL, (int)reason);
}
