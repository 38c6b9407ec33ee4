using System.Globalization;
using System.Text.RegularExpressions;
using Client.App;
using Client.Common;
using Client.Common.Json;
using Client.Common.Timing;
using Client.Services.Outside;
using Engine;

namespace Client.Services.Analytics;

/// <summary>Customer support: its chat, its questions and answers, and the count of unread messages. Main thread only.</summary>
static partial class AIHelpUtil
{
    static bool isInit, s_hasOpened;
    static Callback<int>? msgCountCallback;
    static int msgCountInvokeWaitTime = 300;
    static string lastUid = "";
    static string? s_uidAwaitingStart;

    static ISupport Service => OutsideServices.Current.Support;

    /// <summary>Starts the service. It forgets the count's callback, so scripts set that afterwards.</summary>
    public static void InitAIHelp()
    {
        msgCountCallback = null;
        lastUid = "";
        Service.Initialize(OutsideServices.Settings.SupportDomain, OutsideServices.Settings.SupportAppId,
            static (what, json) => Loom.QueueOnMainThread(() => Hear(what, json)));
    }

    public static bool IsInitialized() => isInit;

    /// <summary>Logs the player in and opens the chat.</summary>
    public static void OpenAIHelp(string? playerName, string? playerUid, string? serverId, string? playerTagName, string? entranceId,
        string? welcomeMessage)
    {
        if (!isInit || string.IsNullOrEmpty(entranceId)) return;
        var page = $"{OutsideServices.Settings.SupportSite}/kalvor-stat/index.php/Stat/iapuserlist/uid/"
            + $"{Uri.EscapeDataString(playerUid ?? "")}/sid/-1";
        var data = new JSONObject(new Dictionary<string, string> { ["GM"] = page, ["env"] = UrlReplaceModel.BACKSTAGE_SELECT.ToString() });
        var user = new SupportUser(playerName, serverId, $"{playerTagName},k{serverId}", data.print()!);
        s_hasOpened = true;
        Service.LogIn(playerUid, user);
        Service.UpdateUser(user);
        OpenAIHelpFAQ(entranceId, welcomeMessage);
    }

    public static void OpenAIHelpFAQ(string? entranceId, string? welcomeMessage)
    {
        if (isInit && !string.IsNullOrEmpty(entranceId))
            Service.Show(entranceId, string.IsNullOrEmpty(welcomeMessage) ? null : welcomeMessage);
    }

    internal static void UpdateLanguage(string? language) => Service.SetLanguage(language);

    public static void SetMsgCountCallback(Callback<int>? action) => msgCountCallback = action;

    /// <summary>The seconds between two polls, from the next start of polling on.</summary>
    public static void SetMsgCountInvokeWaitTime(int time) => msgCountInvokeWaitTime = time;

    /// <summary>Polls this user's unread messages until the next reload, beginning as soon as the service has started.</summary>
    public static void StartUnreadMessageCountPolling(string uid)
    {
        s_uidAwaitingStart = isInit ? null : uid;
        if (!isInit) return;
        if (uid != lastUid)
        {
            lastUid = uid;
            Service.LogIn(uid, null);
        }
        var poll = Manager.Helper.GetOrAdd<AIHelpBehaviour>();
        poll.CancelCalls();
        poll.CallLater(nameof(poll.UnreadMessageCountPolling), 0, Math.Max(1, msgCountInvokeWaitTime));
    }

    /// <summary>The count goes to the callback of SetMsgCountCallback; the one given here isn't used.</summary>
    public static void FetchUnreadMessageCount(Callback<int>? callback = null) => Service.FetchUnreadCount();

    /// <summary>Thread-safe.</summary>
    public static void MessageCountArrivedCallback(int msgCount) => Loom.QueueOnMainThread(() => msgCountCallback?.Invoke(msgCount));

    /// <summary>0 if the text holds no count, or one that is too large.</summary>
    public static int ExtractMsgCountRegex(string? input) =>
        int.TryParse(PATTERN().Match(input ?? "").Groups[1].Value, CultureInfo.InvariantCulture, out var count) ? count : 0;

    internal static void ReleaseScriptCallbacks()
    {
        msgCountCallback = null;
        s_uidAwaitingStart = null;
    }

    static void Hear(SupportEvent what, string json)
    {
        switch (what)
        {
            case SupportEvent.Initialized:
                Tell("Initialization Success");
                isInit = true;
                if (s_uidAwaitingStart != null) StartUnreadMessageCountPolling(s_uidAwaitingStart);
                break;
            case SupportEvent.LoggedIn:
                Tell(" UserLogin Success");
                if (s_hasOpened) Tell(" Login Success");
                break;
            case SupportEvent.MessageArrived:
                var count = ExtractMsgCountRegex(json);
                Tell($"  New Message \"{count}\"");
                MessageCountArrivedCallback(count);
                break;
        }
    }

    static void Tell(string text) => Log.RoutineError("support", "[AIHelper]:" + text);

    [GeneratedRegex("""msgCount["']?\s*:\s*(-?\d+)""")]
    private static partial Regex PATTERN();
}
