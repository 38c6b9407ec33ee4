using System.Collections;
using System.Globalization;
using System.Runtime.CompilerServices;
using Client.App;
using Client.Common.Json;
using Client.Common.Timing;
using Client.Data;
using Client.Diagnostics;
using Client.Diagnostics.Reports;
using Client.Services.Outside;

namespace Client.Services.Analytics;

/// <summary>The install attribution service. Its exceptions become reports, and never reach the caller. Main thread only.</summary>
static class StatAdjust
{
    public const string CustomEvent = "CustomEvent";

    const string Trace = "TrackMATAction[Adjust]";

    /// <summary>A purchase in the store.</summary>
    public sealed class Purchase(string transactionId, string productId)
    {
        public string TransactionId => transactionId;
        public string ProductId => productId;
    }

    /// <summary>The service's id for this device; null until it has told one.</summary>
    public static string? _adid { get; private set; }

    public static string appToken => OutsideServices.Settings.AttributionAppToken;

    /// <summary>Players on the server's white list are testers, whom the service doesn't count.</summary>
    public static bool IsWhiteListUser { get; set; }

    static IAttribution Service => OutsideServices.Current.Attribution;
    static Dictionary<string, string> tokenDict => OutsideServices.Settings.AttributionEvents;
    static string UserId => $"{UtilUserData.GetUserId()}";

    public static void Init() => Guard(nameof(Init), static () =>
    {
        Service.Start(appToken, isProduction: Const.IS_RELEASE && !IsWhiteListUser, StatFacebook.GetFacebookAppId());
        InitAdjustDid();
    });

    public static void UnInit() { }

    public static string GetAppToken() => appToken;

    public static string? GetAdjustDid() => _adid;

    public static void InitAdjustDid() => Service.GetDeviceId(static id => _adid = id);

    public static void TrackActionName(string actionName, Dictionary<string, string>? dictParam)
    {
        if (TokenOf(actionName) is { } token) TrackTokenName(token, dictParam);
    }

    public static void TrackTokenName(string token, Dictionary<string, string>? dictParam) => WhenEnabled(() =>
    {
        Service.Track(new AttributionEvent(token, [.. CommonParameters(), .. dictParam ?? []]));
        LogUtil.OperateLog($"{Trace}token:{token}, param:{(dictParam == null ? "" : new JSONObject(dictParam).print())}");
    });

    public static void TrackCustomEvent(Hashtable? param) => WhenEnabled(() =>
    {
        var pairs = (param ?? []).Cast<DictionaryEntry>()
            .Select(static entry => KeyValuePair.Create(Text(entry.Key), Text(entry.Value))).ToList();
        Service.Track(new AttributionEvent(tokenDict[CustomEvent],
            [.. CommonParameters(), new("abtest", Const.IsBVersion() ? "1" : "0"), .. pairs]));
        LogUtil.OperateLog($"{Trace}CustomEvent:{string.Concat(pairs.Select(static pair => Secrets.Masked(pair.Key, pair.Value) + ","))}");
    });

    public static void TrackRevenueAction(int gemNum, double amount, string currency, Purchase purchase)
    {
        if (TokenOf("Purchase") is { } token) TrackRevenueToken(token, amount, currency, purchase.TransactionId, purchase.ProductId);
    }

    /// <param name="certificate">The store's id of the transaction.</param>
    public static void TrackRevenueToken(string token, double amount, string currency, string certificate, string productID) =>
        WhenEnabled(() =>
    {
        List<KeyValuePair<string, string>> parameters =
            [new("productID", productID), new("transactionID", certificate), new("zorv_uid", UserId)];
        Service.Track(new AttributionEvent(token, parameters) { Revenue = (amount, currency, certificate) });
        LogUtil.OperateLog($"{Trace}iap:{Text(amount)}");
    });

    static KeyValuePair<string, string>[] CommonParameters() =>
        [new("zorv_uid", UserId), new("uid", UserId), new("time", $"{TimerManager.GameTime}")];

    static string Text(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    static string? TokenOf(string actionName)
    {
        if (!tokenDict.TryGetValue(actionName, out var token)) Debuger.LogWarning("Not Found Token, actionName = " + actionName);
        return token;
    }

    static void WhenEnabled(Action send, [CallerMemberName] string process = "") => Guard(process, () => Service.IsEnabled(isEnabled =>
    {
        if (isEnabled) Guard(process, send);
    }));

    static void Guard(string process, Action work)
    {
        try
        {
            work();
        }
        catch (Exception e)
        {
            Log4NetManager.LogSDKException("Adjust", process, e.ToString());
        }
    }
}
