using System.Net;

namespace Client.Services.Outside;

/// <summary>Where links into the game come in. On a desktop that is the option --link. Main thread only.</summary>
static class LinkSource
{
    static List<KeyValuePair<string, string>>? s_waiting;

    /// <summary>Gets each link's query as pairs. A link that has come before there was a listener is handed over at once.</summary>
    public static Action<List<KeyValuePair<string, string>>>? Listener
    {
        get;
        set
        {
            field = value;
            HandOver();
        }
    }

    public static void Open(string address)
    {
        var query = address.Split('#')[0].Split('?', 2) is [_, var text] ? text : "";
        s_waiting = [.. query.Split('&', StringSplitOptions.RemoveEmptyEntries).Select(static pair => pair.Split('=', 2))
            .Select(static pair => KeyValuePair.Create(WebUtility.UrlDecode(pair[0]),
                WebUtility.UrlDecode(pair.ElementAtOrDefault(1) ?? "")))];
        HandOver();
    }

    static void HandOver()
    {
        if (Listener == null || s_waiting is not { } pairs) return;
        s_waiting = null;
        Listener(pairs);
    }
}
