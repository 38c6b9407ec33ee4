using System.Collections;
using System.Globalization;
using Client.Common;
using Client.Data;
using Client.Net.Http;
using Client.Services;
using Client.Services.Analytics;
using Client.Services.Consent;
using Engine;
using Engine.Lua;

namespace Client.Script;

/// <summary>Gives scripts access to services outside the game.</summary>
static partial class ZVUtil
{
    /// <summary>Posts JSON. The callback gets the response's status and text, or 0 and "" if none came within timeout seconds.</summary>
    public static void AsyncPostRequest(string url, string json, Callback<int, string>? callback, int timeout) =>
        NetHttp.AsyncPostRequest(url, json, callback, timeout);

    public static void SkAdUpdateConversionValue(int val) => ExportFunction.SkAdUpdateConversionValue(val, null);

    /// <summary>
    /// Opens an http, https or mailto URL. Others are refused: URLs come from scripts and servers, and could start a program.
    /// </summary>
    public static void OpenURL(string url) => TryOpenURL(url);

    internal static bool TryOpenURL(string url)
    {
        var isAddress = Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https" or "mailto";
        var shown = address?.GetLeftPart(UriPartial.Path);      // the query may contain secrets, so it isn't logged
        if (!isAddress) Engine.Log.Warning(Channel, $"'{shown}' isn't opened: only http, https and mailto addresses are");
        else if (!Host.Window.OpenAddress(address!.AbsoluteUri)) Engine.Log.Info(Channel, $"There is no program here that shows '{shown}'");
        else return true;
        return false;
    }

    /// <summary>Starts the services that the server has switched on.</summary>
    public static void InitSdk(string[] list_init_sdk)
    {
        if (list_init_sdk.Contains("facebook")) StatFacebook.Init();
        if (list_init_sdk.Contains("firebase")) FirebaseUtil.Init();
        if (list_init_sdk.Contains("ai_help")) AIHelpUtil.InitAIHelp();
        UtilUserData.can_init_audience_network = list_init_sdk.Contains("audience_network");
        UtilUserData.can_init_google_ad = list_init_sdk.Contains("google_ad");
    }

    // ---- analytics and attribution

    public static void TrackFaceBookEvent(string event_name, string float_str) =>
        StatFacebook.LogEvent(event_name, float.TryParse(float_str, CultureInfo.InvariantCulture, out var value) ? value : 0);

    public static void TrackFacebookPurchase(float price, string currency, int gemNum) =>
        StatFacebook.LogPurchase(price, currency, new() { ["gems"] = gemNum });
    public static void LogFirebaseEvent(string eventName, Hashtable? parameters) => FirebaseUtil.LogEvent(eventName, parameters);
    public static void SetFirebaseCanLogEvent(bool canLog) => FirebaseUtil.CanLogEvent = canLog;
    public static void TrackAdjustEvent(string token, Dictionary<string, string>? dictParam) => StatAdjust.TrackTokenName(token, dictParam);

    /// <summary>A script that passes nil for the parameters reaches this overload too.</summary>
    public static void TrackAdjustEvent(string token, LuaTable? luaTable)
    {
        Engine.Log.RoutineError(Channel, $"[AdjustHourTrack]luaTable.count = {luaTable?.Get<object>("count")}");
        var texts = new Dictionary<string, string>();
        foreach (var pair in luaTable?.ToPairs<object, object>() ?? [])
            if (pair is { Key: string key, Value: string value }) texts[key] = value;
        TrackAdjustEvent(token, texts);
    }

    public static void TrackAdjustEvent(LuaTable param) =>
        TrackAdjustCustomEvent(new Hashtable(param.ToPairs<object, object>().ToDictionary()));
    public static void TrackAdjustCustomEvent(Hashtable? param) => StatAdjust.TrackCustomEvent(param);

    public static void TrackRevenueToken(string token, double amount, string currency, string certificate, string productID) =>
        StatAdjust.TrackRevenueToken(token, amount, currency, certificate, productID);

    public static string GetAdjustAppToken() => StatAdjust.appToken;
    public static string GetFirebaseAppId() => FirebaseUtil.GetFirebaseAppId();
    public static string GetFacebookAppId() => StatFacebook.GetFacebookAppId();
    public static string GetFacebookClientToken() => StatFacebook.GetFacebookClientToken();

    // ---- notifications, support, consent and ads

    public static void ServerNotification(Callback<string>? TokenCallback) => NotificationUtil.ServerNotification(TokenCallback);
    public static void ResetNotification() => NotificationUtil.ResetBadgeNumber();
    public static bool EnabledNotification() => false;
    public static void UpdateAIHelpSupportLanguage(string language) => AIHelpUtil.UpdateLanguage(language);
    public static bool IsShowCmpSetting() => CmpUtil.CanReShowCmp();
    public static void OpenCmpPop() => CmpUtil.ReShowCmp(null);
    public static void OpenMaxSdkDebug() => MaxSDKUtil.ShowMediationDebugger();

    /// <summary>The asset paths that a battle map needs with these heroes, for downloading ahead.</summary>
    public static List<string> GetDownloadAssetListBySceneId(int sceneId, int[]? player_hero_id_list) =>
        ZorvGame.SceneMgr.GetDownloadAssetListBySceneId(sceneId, player_hero_id_list);
}
