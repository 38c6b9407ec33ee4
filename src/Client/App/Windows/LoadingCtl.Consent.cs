using System.Collections;
using Client.Common;
using Client.Common.Json;
using Client.Data;
using Client.Diagnostics;
using Client.Services.Analytics;
using Client.Services.Consent;
using Client.Services.Outside;
using Engine.Frames;
using Engine.Routines;

namespace Client.App.Windows;

// The outside services that need the player's consent, and the screens that ask for it.
sealed partial class LoadingCtl
{
    static IEnumerator StartServices()
    {
        var isWhiteListUser = Database.GetTable("op_white_info", need_pop: false).m_data is { } data
            && new JSONObject(data, is_bin: false)["maintain"]?["is_white"] is { IsNumber: true, AsInt: 1 };
        var switches = DataOp.GetProjectSdkInitDict();
        yield return IdfaShowAndMaxInit(switches["max"], switches["adjust"], isWhiteListUser);
        LoadingLog("Max sdk init over", CB_LOG_TYPE.OTHER);
        MaxSDKUtil.SetUserId($"{BinDatabase.UserId}");
        LoadingLog("Max Sdk Init Over");
        Timing("Idfa & MaxSdk");
    }

    /// <summary>What the start finds out about the player's consent.</summary>
    sealed class ConsentStart
    {
        /// <summary>The ad service has started, and knows the player's region.</summary>
        public bool HaveAdsStarted;

        /// <summary>The player has answered the consent dialog before. That answer stays in force.</summary>
        public bool HasAnswered;

        public bool NeedsDialog;

        /// <summary>The dialog opens even if the consent service thinks that it isn't needed.</summary>
        public bool IsForced;

        /// <summary>What became of the dialog; null if it wasn't needed.</summary>
        public CmpUtil.ShowCmpState? Outcome;
    }

    /// <summary>
    /// Starts the ad service, which knows whether the player is in the GDPR region. Players there get the consent dialog; all others get
    /// the privacy notice, once. The attribution service starts after that.
    /// </summary>
    internal static IEnumerator IdfaShowAndMaxInit(bool initMax, bool initAdjust, bool isWhiteListUser)
    {
        var isFirstTime = LoginModel.IsNewInstallAccount();
        var consent = new ConsentStart();
        if (initMax)
        {
            MaxSDKUtil.Init(() =>
            {
                consent.HaveAdsStarted = true;
                Process(500);
            }, new() { ["consent_flow_enabled"] = "false", ["eifc"] = OutsideServices.Settings.AdsBuildValue });
            if (isFirstTime) yield return WaitForAds(consent);
            Util.CleanCacheIdfa();
        }
        yield return DecideOnDialog(consent, waitsForAds: initMax && !isFirstTime);
        yield return AskForConsent(consent);
        Collectors.MustWait = false;
        LogUtil.SendWaiting();
        if (initAdjust)
        {
            StatAdjust.IsWhiteListUser = isWhiteListUser;
            StatAdjust.Init();
        }
        ApplyConsent(consent);
        if (!isFirstTime) yield break;
        var line = $"[GDPR_TRACKING][UiSettingInfo]platform={Util.GetPlatform()}, AppTrackingStatus=Authorized";
        LogUtil.OperateLog(line);
        LogManager.CBLog(CB_LOG_TYPE.LOADING, line, null, immediate: true, only_did: false);
    }

    static IEnumerator WaitForAds(ConsentStart consent)
    {
        var limit = Clock.RealTime + DataOp.GetMaxInitLimitTime();
        while (OutsideServices.ArePresent && !consent.HaveAdsStarted && Clock.RealTime < limit) yield return null;
    }

    /// <summary>Players in the GDPR region need the dialog if they haven't answered it, or if their answer has expired.</summary>
    static IEnumerator DecideOnDialog(ConsentStart consent, bool waitsForAds)
    {
        consent.HasAnswered = CmpUtil.GetHasShownCmp();
        var isSwitchedOn = CmpUtil.NeedShowCmp();
        if (isSwitchedOn && (!consent.HasAnswered || CmpUtil.IsConsentExpired()))
        {
            if (waitsForAds) yield return WaitForAds(consent);
            if (consent.HaveAdsStarted)
            {
                consent.NeedsDialog = CmpUtil.IsInEu();
                consent.IsForced = consent.NeedsDialog;
            }
            else
            {
                CmpUtil.CmpLog("Max SDK 初始化超时");
                consent.NeedsDialog = true;          // without the ad service, the region is unknown
            }
        }
        if (!Const.ForceShowCmp || !isSwitchedOn) yield break;
        consent.NeedsDialog = true;
        consent.IsForced = true;
    }

    /// <summary>Shows the consent dialog if it is needed. Whoever doesn't get to see it gets the privacy notice, once.</summary>
    static IEnumerator AskForConsent(ConsentStart consent)
    {
        if (consent.NeedsDialog)
        {
            Process(550);
            CmpUtil.CmpTrackLog("Show Cmp platform=" + Util.GetPlatform(), isFirstCmp: true);
            CmpUtil.InitCmp(consent.IsForced, state => consent.Outcome = state);
            yield return Wait.Until(() => consent.Outcome != null);
        }

        if (consent.Outcome == CmpUtil.ShowCmpState.Succeed)
        {
            Process(600);
        }
        else if (!consent.HasAnswered && !ConfigUtil.GetBoolField(ConfigType.PrivacyNotify))
        {
            yield return ShowPrivacyNotice();
        }
        else
        {
            Process(552);
            Process(800);
        }
    }

    static void ApplyConsent(ConsentStart consent)
    {
        if (consent.Outcome is CmpUtil.ShowCmpState.Succeed or CmpUtil.ShowCmpState.Skipped) CmpUtil.LateApplyConsent();
        else if (consent.HasAnswered) return;
        else if (consent.Outcome == null) CmpUtil.SetSDKNonEea();
        else CmpUtil.SetSDKNoConsent();
    }

    static IEnumerator ShowPrivacyNotice()
    {
        Process(551);
        CmpUtil.PrivacyTrackLog("Show Privacy Policy platform=" + Util.GetPlatform());
        var isAccepted = false;
        CmpUtil.ShowPolicyPop(() => isAccepted = true);
        yield return Wait.Until(() => isAccepted);
        Process(700);
        ConfigUtil.ModifyField(ConfigType.PrivacyNotify, new JSONObject(true));
    }

    /// <summary>
    /// Shows the notice and counts it as seen at once. The start doesn't use this: it stores that only when the player agrees.
    /// </summary>
    public static void OpenPrivacyWindow(Callback? callback)
    {
        PrivacyAskCtl.Show(callback);
        ConfigUtil.ModifyField(ConfigType.PrivacyNotify, new JSONObject(true));
    }
}
