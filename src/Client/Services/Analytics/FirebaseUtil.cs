/*
 * Starts the analytics service and passes events, consent and e-mail measurement on to it. Init
 * checks the dependencies; if they are good, OnAvailable applies the waiting consent, sends the
 * first event, and asks for the installation id and the push token. The report callback runs after
 * that, and also after a failed check. Consent, report callback and token request each wait in a
 * slot of their own, whereas events and e-mails that come too early are dropped.
 */
using System.Collections;
using Client.Common;
using Client.Diagnostics;
using Client.Services.Outside;
using Engine;
using ZVLoginService;

namespace Client.Services.Analytics;

/// <summary>
/// The analytics service and its push token. Until the service has started, the latest request of each kind waits for it. Main
/// thread only.
/// </summary>
static class FirebaseUtil
{
    const string Channel = "analytics";

    /// <summary>
    /// These move in order: sIsInited when the check is requested, sIsInitCallbacked when it is
    /// answered, and sIsAvailable with that answer, only if no problem was found.
    /// </summary>
    static bool sIsInited, sIsInitCallbacked, sIsAvailable;
    static string sToken = "";
    static Callback<string>? sTokenCallback;
    static Action? sUserConsentCallback, reportAgentCallback;

    /// <summary>The service's id for this installation; empty until it has told one.</summary>
    public static string FirebaseId { get; private set; } = "";

    public static bool CanLogEvent { get; set; }

    static IAnalytics Service => OutsideServices.Current.Analytics;

    /// <summary>Starts the service, once in a process.</summary>
    public static void Init()
    {
        // Assigned ahead of the guard, so a repeated Init sets both hooks again although the rest
        // runs once.
        GoogleLogin.EmailGetCallback = AnalyticsMeasurementWithEmail;
        AppleLogin.EmailGetCallback = AnalyticsMeasurementWithEmail;
        if (sIsInited) return;
        sIsInited = true;
        Progress(SDK_LOG_SUCCESS.SUCCESS, (int)SDK_LOG_FIREBASE_INIT_STEP.START);
        Service.CheckDependencies(static problem =>
        {
            // Both flags are set before any callback runs, because the callbacks may call methods
            // here that read them.
            sIsInitCallbacked = true;
            sIsAvailable = problem == null;
            if (sIsAvailable) OnAvailable();
            else
            {
                Log.Info(Channel, "FirebaseUtil messaging:Could not resolve all Firebase dependencies: " + problem);
                Progress(SDK_LOG_SUCCESS.FAIL, (int)SDK_LOG_FIREBASE_INIT_FAIL_REASON.DEPENDENCY_NOT_AVAILABLE);
            }
            reportAgentCallback?.Invoke();
        });
    }

    public static bool IsAvailable() => sIsAvailable;

    /// <summary>Whether the start has ended, with or without success.</summary>
    public static bool IsInitFinished() => sIsInitCallbacked;

    public static string GetFirebaseId() => FirebaseId;

    public static string GetFirebaseAppId() => sIsAvailable ? Service.AppId : "";

    /// <summary>Calls back when the start has ended.</summary>
    public static void SetReportAgentCallback(Action? callback)
    {
        if (sIsInitCallbacked) callback?.Invoke();
        else reportAgentCallback = callback;
    }

    /// <summary>Calls back with the push token; never, if the service gives none.</summary>
    public static void GetTokenId(Callback<string>? callback)
    {
        // A second request made before the token arrives replaces the first, which is then never
        // called.
        if (sToken != "") callback?.Invoke(sToken);
        else sTokenCallback = callback;
    }

    public static void AnalyticsMeasurementWithEmail(string email, string type)
    {
        if (!sIsAvailable) return;
        Service.MeasureConversion(email);
        LogManager.CBLog(CB_LOG_TYPE.OTHER, "[GoogleConversionMeasurement]type:" + type, null, immediate: false, only_did: false);
    }

    public static void FirebaseDmaInfoSet(bool hasUserConsent)
    {
        Log.Info(Channel, $"[Firebase] FirebaseDmaInfoSet={hasUserConsent}, sIsAvailable={sIsAvailable}");
        var status = hasUserConsent ? ConsentStatus.Granted : ConsentStatus.Denied;
        ChangeConsent(() =>
        {
            Log.Info(Channel, $"[Firebase] FirebaseDmaInfoSetInternal={hasUserConsent}");
            Service.SetConsent(new Dictionary<ConsentType, ConsentStatus>
            {
                [ConsentType.AdStorage] = status, [ConsentType.AnalyticsStorage] = status
            });
        });
    }

    /// <summary>
    /// The dictionary isn't copied here, so the caller must leave it unchanged while the change
    /// waits.
    /// </summary>
    public static void SetConsent(Dictionary<ConsentType, ConsentStatus> consent) => ChangeConsent(() => Service.SetConsent(consent));

    public static void LogLogin() => LogEvent("login");

    /// <summary>Values other than texts and numbers are left out. If that leaves out the only parameter, the event isn't sent.</summary>
    public static void LogEvent(string eventName, Hashtable? parameters = null)
    {
        // Events sent before the check is answered vanish without a log entry; after a failed
        // check they are logged as not available.
        if (!CanLogEvent || !sIsInitCallbacked) return;
        if (!sIsAvailable)
        {
            Log.RoutineError(Channel, "FirebaseUtil LogEvent:not Available: ");
            LogUtil.OperateLog("[Firebase]:LogEvent not Available");
            return;
        }
        // The test is on the exact boxed type, so float, bool and null values are dropped too.
        var usable = (parameters ?? []).Cast<DictionaryEntry>().Where(static entry => entry.Value is string or int or long or double)
            .Select(static entry => KeyValuePair.Create($"{entry.Key}", entry.Value!)).ToList();
        // With one parameter of an unusable type nothing is sent; with two such parameters, or
        // with none given, the event goes out with an empty list.
        if (parameters?.Count != 1 || usable.Count == 1) Service.LogEvent(eventName, usable);
    }

    /// <summary>
    /// A token that arrives later is still stored, but calls nobody unless a new request has been
    /// made.
    /// </summary>
    internal static void ReleaseScriptCallbacks() => sTokenCallback = null;

    /// <summary>
    /// FirebaseDmaInfoSet and SetConsent share this slot: if both are called before the start, only
    /// the later one is applied.
    /// </summary>
    static void ChangeConsent(Action change)
    {
        if (sIsAvailable) change();
        else sUserConsentCallback = change;
    }

    static void OnAvailable()
    {
        sUserConsentCallback?.Invoke();         // before the first event, which the player may have refused
        Log.Info(Channel, "[SDKINFO][Firebase] google_app_id = " + Service.AppId);
        Service.LogEvent("zorv_firebase_params", [new("zorv_google_app_id", Service.AppId)]);
        Service.GetInstanceId(static id =>
        {
            FirebaseId = id;
            Debuger.LogRoutineError("FirebaseUtil FirebaseId: " + id);
        });
        Service.GetPushToken(static token =>
        {
            // An empty token leaves the waiting request in place for a later one.
            if (string.IsNullOrEmpty(token)) return;
            sToken = token;
            (var waiting, sTokenCallback) = (sTokenCallback, null);
            // The slot is already empty here, so another token doesn't call the same callback
            // twice, and sToken is set, so a request made inside the callback is answered at once.
            waiting.CallAll(token, nameof(GetTokenId));
        });
        Service.ListenToMessages(static () => Log.Info(Channel, "FirebaseUtil messaging:OnMessageReceived: "));
        // Reports that the start succeeded; the id and the token may still be on their way.
        Progress(SDK_LOG_SUCCESS.SUCCESS, (int)SDK_LOG_FIREBASE_INIT_STEP.SUCCESS);
    }

    static void Progress(SDK_LOG_SUCCESS success, int step) =>
        LogManager.CBLogProcess((int)SDK_LOG_PROCESS.FIREBASE_INIT, (int)success, step);
}
