using Client.App;
using Client.App.Windows;
using Client.Common;
using Client.Data;
using Client.Diagnostics;

namespace Client.Services;

/// <summary>The consent dialog, for which there is only a stand-in, and the privacy notice.</summary>
static class CmpUtil
{
    public enum ShowCmpState { Succeed, Skipped, Failed }

    /// <summary>How the stand-in's dialog ends. With Failed, the player gets the privacy notice instead.</summary>
    public static ShowCmpState Outcome { get; set; } = ShowCmpState.Failed;

    public static bool NeedShowCmp() => DataOp.GetCmpSwitch();

    /// <summary>The stand-in stores no consent, so none expires.</summary>
    public static bool IsConsentExpired() => false;

    /// <summary>Asks for consent. The callback is called exactly once, because the start waits for it without a limit.</summary>
    public static void InitCmp(bool forceShow, Callback<ShowCmpState> callback)
    {
        StandIn.Note($"The consent dialog is asked for{(forceShow ? ", forced" : "")}");
        callback(Outcome);
    }

    public static bool CanReShowCmp() => false;

    public static void ReShowCmp(Callback? callback)
    {
        StandIn.Note("The consent dialog is asked for again");
        callback?.Invoke();
    }

    public static void LateApplyConsent() => StandIn.Note("The services are given the player's consent");

    public static void SetSDKNonEea() => StandIn.Note("The services are told that the player is outside the GDPR region");

    /// <summary>Shows the privacy notice and calls back when the player agrees; at once if the server has sent no notice.</summary>
    public static void ShowPolicyPop(Callback callback)
    {
        string[] keys = ["ui2_title", "ui2_content", "ui2_button"];
        if (keys.All(key => DataOp.GetUserPrivacyValueByKey(key) != ""))
        {
            PrivacyAskCtl.Show(callback);
            return;
        }
        PrivacyTrackLog("Error: Empty content from op_client_doc_privacy_policy");
        callback();
    }

    public static void CmpLog(string text)
    {
        if (!Const.IS_RELEASE) Debuger.Log(text);
    }

    public static void CmpTrackLog(string? content, bool isFirst) => TrackLog(isFirst ? "Cmp" : "ReShowCmp", content);

    public static void PrivacyTrackLog(string? content) => TrackLog("Privacy", content);

    static void TrackLog(string screen, string? content)
    {
        if (string.IsNullOrEmpty(content)) return;
        var line = $"[GDPR_TRACK][{screen}] {content}";
        LogUtil.OperateLog(line);
        LogManager.CBLog(CB_LOG_TYPE.LOADING, line, null, immediate: true, only_did: false);
        Debuger.LogRoutineError(line);
    }
}
