using System.Diagnostics;
using Client.App;
using Client.Common;
using Client.Common.Json;
using Client.Data;
using Client.Diagnostics;
using Client.Services.Analytics;
using Client.Services.Outside;
using Engine;

namespace Client.Services.Consent;

/// <summary>
/// Asks the player for consent through the consent service, and passes the choice on to attribution and analytics. The start decides when
/// (LoadingCtl.IdfaShowAndMaxInit). Main thread only.
/// </summary>
static partial class CmpUtil
{
    /// <summary>Succeed means that the dialog was shown and answered, whatever the answer; Skipped, that none was needed.</summary>
    public enum ShowCmpState { Succeed, Skipped, Failed }

    /// <summary>The consent service's id of the advertising service whose record decides.</summary>
    internal const string AdvertisingTemplate = "diWdt4yLB";

    const string Prefix = "[GDPR_TRACK][UserCentrics]";

    static readonly string[] EeaCountries =
        "AT BE BG CY CZ DE DK EE ES FI FR GR HR HU IE IS IT LI LT LU LV MT NL NO PL PT RO SE SI SK".Split(' ');
    static bool _isUserCentricsEea;

    static IConsentService Service => OutsideServices.Current.Consent;

    /// <summary>Whether the server has switched the consent dialog on.</summary>
    public static bool NeedShowCmp()
    {
        var isOn = DataOp.GetCmpSwitch();
        CmpTrackLog($"cmp switch = {isOn}", isFirstCmp: true);
        return isOn;
    }

    public static bool GetHasShownCmp() => ConfigUtil.GetBoolField(ConfigType.HasShownCmp);

    /// <summary>Whether the player has ever answered the consent dialog or agreed to the privacy notice.</summary>
    internal static bool HasAnswered() => GetHasShownCmp() || ConfigUtil.GetBoolField(ConfigType.PrivacyNotify);

    public static void SetHasShownCmp() => ConfigUtil.ModifyField(ConfigType.HasShownCmp, new JSONObject(true));

    public static bool IsInEu() => OutsideServices.Current.Ads.IsInGdprRegion;

    public static bool CanReShowCmp() => DataOp.GetCmpSwitch() && (GetHasShownCmp() || IsInEu());

    /// <summary>Starts the service and, if it or the caller wants that, shows the dialog. LateApplyConsent passes the result on.</summary>
    public static void InitCmp(bool forceShowCmp, Callback<ShowCmpState>? finishCallback)
    {
        CmpLog("begin init");
        var waited = Stopwatch.StartNew();
        Initialize(isFirstCmp: true, finishCallback, (shouldCollect, country) =>
        {
            CmpTrackLog($"Init Succeed: cost={waited.ElapsedMilliseconds}ms shouldCollectConsent={shouldCollect}, forceShow={forceShowCmp}",
                isFirstCmp: true);
            var isEea = EeaCountries.Contains(country);
            CmpLog($"Dma location = {country}, isEEA = {isEea}");
            if (!shouldCollect && !forceShowCmp) Finish(isEea, ShowCmpState.Skipped);
            else Service.ShowFirstLayer((interaction, _) =>
            {
                CmpTrackLog("consent result: interaction=" + interaction, isFirstCmp: true);
                Finish(isEea: true, ShowCmpState.Succeed);
            });
        });

        void Finish(bool isEea, ShowCmpState state)
        {
            _isUserCentricsEea = isEea;
            SaveLastShowCmpTime();
            finishCallback?.Invoke(state);
        }
    }

    /// <summary>Shows the dialog again, for the settings screen, and applies the answer at once.</summary>
    public static void ReShowCmp(Callback<ShowCmpState>? callback)
    {
        callback = ScriptCallbacks.UntilReload(callback);
        CmpTrackLog("show cmp from setting", isFirstCmp: false);
        if (Service.IsInitialized)
        {
            Show();
            return;
        }
        CmpLog("begin Re init");
        Initialize(isFirstCmp: false, callback, (_, _) =>
        {
            CmpTrackLog("Init from setting Succeed", isFirstCmp: false);
            Show();
        });

        void Show() => Service.ShowFirstLayer((interaction, consents) =>
        {
            CmpTrackLog("setting consent result from setting: interaction=" + interaction, isFirstCmp: false);
            ApplyConsent(consents, "Apply");
            SetHasShownCmp();
            SaveLastShowCmpTime();
            callback?.Invoke(ShowCmpState.Succeed);
        });
    }

    static void Initialize(bool isFirstCmp, Callback<ShowCmpState>? onFailure, Action<bool, string> onReady)
    {
        var settingsId = DataOp.GetCmpSettingID() is { Length: > 8 } told && !string.IsNullOrWhiteSpace(told)
            ? told
            : OutsideServices.Settings.ConsentSettingsId;
        Service.Initialize(settingsId, isDebug: !Const.IS_RELEASE, onReady, error =>
        {
            CmpTrackLog("UserCentrics Init Failed " + error, isFirstCmp);
            onFailure?.Invoke(ShowCmpState.Failed);
        });
    }

    // ---- what attribution and analytics are told

    internal static void LateApplyConsent()
    {
        SetHasShownCmp();
        if (!_isUserCentricsEea)
        {
            SetSDKNonEea();
            return;
        }
        ApplyConsent(Service.Consents, "Late Apply");
        CmpLog("Late Apply Consent");
    }

    /// <summary>The setting for players outside the European Economic Area, which grants everything.</summary>
    internal static void SetSDKNonEea()
    {
        PassOn(isEea: false, isGranted: true);
        CmpTrackLog("Set Adjust Non EEA", isFirstCmp: true);
    }

    internal static void SetSDKAllConsent()
    {
        PassOn(isEea: true, isGranted: true);
        CmpLog("Set SDK All Consent");
    }

    /// <summary>For a player who had to be asked, but couldn't be.</summary>
    internal static void SetSDKNoConsent() => PassOn(isEea: true, isGranted: false);

    static void ApplyConsent(IEnumerable<ConsentRecord> consents, string occasion)
    {
        foreach (var record in consents.Where(static record => record.TemplateId == AdvertisingTemplate))
        {
            PassOn(isEea: true, record.IsGranted);
            CmpTrackLog($"{occasion} google consent to Adjust: value={record.IsGranted}", isFirstCmp: true);
        }
    }

    static void PassOn(bool isEea, bool isGranted)
    {
        var flag = isGranted ? "1" : "0";
        OutsideServices.Current.Attribution.SetSharingOptions("google_dma",
            new Dictionary<string, string> { ["eea"] = isEea ? "1" : "0", ["ad_personalization"] = flag, ["ad_user_data"] = flag });
        FirebaseUtil.SetConsent(Enum.GetValues<ConsentType>().ToDictionary(static type => type,
            _ => isGranted ? ConsentStatus.Granted : ConsentStatus.Denied));
    }

    // ---- logs

    public static void CmpLog(string? content)
    {
        if (!Const.IS_RELEASE && !string.IsNullOrEmpty(content)) Log.RoutineError("consent", $"{Prefix} {content}");
    }

    public static void CmpTrackLog(string? content, bool isFirstCmp) => TrackLog(isFirstCmp ? Prefix : Prefix + "[Setting]", content);

    public static void PrivacyTrackLog(string? content) => TrackLog("[GDPR_TRACK][Privacy]", content);

    static void TrackLog(string prefix, string? content)
    {
        if (string.IsNullOrEmpty(content)) return;
        var line = $"{prefix} {content}";
        LogUtil.OperateLog(line);
        LogManager.CBLog(CB_LOG_TYPE.LOADING, line, null, immediate: true, only_did: false);
        Debuger.LogRoutineError(line);
    }
}
