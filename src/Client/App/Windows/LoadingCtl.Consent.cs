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

    /// <summary>
    /// Starts the ad service, which knows whether the player is in the GDPR region. Players there get the consent dialog; all others get
    /// the privacy notice, once. The attribution service starts after that.
    /// </summary>
    internal static IEnumerator IdfaShowAndMaxInit(bool initMax, bool initAdjust, bool isWhiteListUser)
    {
        var isFirstTime = LoginModel.IsNewInstallAccount();
        var isMaxSDKInitFinished = false;
        if (initMax)
        {
            MaxSDKUtil.Init(() =>
            {
                isMaxSDKInitFinished = true;
                Process(500);
            }, new() { ["consent_flow_enabled"] = "false", ["eifc"] = OutsideServices.Settings.AdsBuildValue });
            if (isFirstTime) yield return WaitForAds();
            Util.CleanCacheIdfa();
        }

        var hasShownCmp = CmpUtil.GetHasShownCmp();
        var cmpSwitch = CmpUtil.NeedShowCmp();
        var needShowCmp = cmpSwitch && (!hasShownCmp || CmpUtil.IsConsentExpired());
        var forceShowCmp = false;
        if (needShowCmp)
        {
            if (initMax && !isFirstTime) yield return WaitForAds();
            var isInEu = true;          // without the ad service, the region is unknown
            if (isMaxSDKInitFinished)
            {
                isInEu = CmpUtil.IsInEu();
                forceShowCmp = isInEu;
            }
            else
            {
                CmpUtil.CmpLog("Max SDK 初始化超时");
            }
            needShowCmp = isInEu;
        }
        if (Const.ForceShowCmp && cmpSwitch)
        {
            needShowCmp = true;
            forceShowCmp = true;
        }

        CmpUtil.ShowCmpState? result = null;
        if (needShowCmp)
        {
            Process(550);
            CmpUtil.CmpTrackLog("Show Cmp platform=" + Util.GetPlatform(), isFirstCmp: true);
            CmpUtil.InitCmp(forceShowCmp, state => result = state);
            yield return Wait.Until(() => result != null);
            needShowCmp = result == CmpUtil.ShowCmpState.Succeed;
        }

        if (needShowCmp)
        {
            Process(600);
        }
        else if (!hasShownCmp && !ConfigUtil.GetBoolField(ConfigType.PrivacyNotify))
        {
            yield return ShowPrivacyNotice();
        }
        else
        {
            Process(552);
            Process(800);
        }

        if (initAdjust)
        {
            StatAdjust.IsWhiteListUser = isWhiteListUser;
            StatAdjust.Init();
        }
        if (result is CmpUtil.ShowCmpState.Succeed or CmpUtil.ShowCmpState.Skipped) CmpUtil.LateApplyConsent();
        else if (!hasShownCmp)          // an earlier answer stays in force
        {
            if (result == null) CmpUtil.SetSDKNonEea();
            else CmpUtil.SetSDKNoConsent();
        }
        if (!isFirstTime) yield break;
        var line = $"[GDPR_TRACKING][UiSettingInfo]platform={Util.GetPlatform()}, AppTrackingStatus=Authorized";
        LogUtil.OperateLog(line);
        LogManager.CBLog(CB_LOG_TYPE.LOADING, line, null, immediate: true, only_did: false);

        IEnumerator WaitForAds()
        {
            var limit = Clock.RealTime + DataOp.GetMaxInitLimitTime();
            while (OutsideServices.ArePresent && !isMaxSDKInitFinished && Clock.RealTime < limit) yield return null;
        }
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
