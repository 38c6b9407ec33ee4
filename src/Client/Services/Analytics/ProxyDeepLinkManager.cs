using Client.App;
using Client.Common.Json;
using Client.Diagnostics;
using Client.Services.Outside;

namespace Client.Services.Analytics;

/// <summary>
/// Keeps the latest link into the game in the settings, and hands it to the scripts once the game has loaded. It comes again after every
/// loading, until a script clears the setting. Main thread only.
/// </summary>
static class ProxyDeepLinkManager
{
    const string TAG = "DeepLink.Manager", KEY_ACTION = "action", KEY_NORMAL_DEEPLINK = "normal";

    static bool is_init_over;

    public static void Init()
    {
        is_init_over = false;
        try
        {
            LinkSource.Listener = OnLink;
        }
        catch (Exception e)
        {
            Debuger.LogError($"{TAG} : {e}");
        }
    }

    public static void UnInit()
    {
        is_init_over = false;
        LinkSource.Listener = null;
    }

    public static void OnGameLoadFinished()
    {
        is_init_over = true;
        Deliver();
    }

    static void OnLink(List<KeyValuePair<string, string>> pairs)
    {
        var query = new Dictionary<string, string>();
        foreach (var (name, value) in pairs) query[name] = value;
        if (!query.Remove(KEY_ACTION, out var action) || action == "") return;

        var link = new JSONObject(new Dictionary<string, string> { [KEY_ACTION] = action });
        if (query.Count > 0) link.AddField("msg_param", new JSONObject(query));
        var stored = ConfigUtil.GetField(ConfigType.DeepLink) is { IsTable: true } known ? known : new JSONObject(JSONObject.Type.OBJECT);
        stored.SetField(KEY_NORMAL_DEEPLINK, link);
        ConfigUtil.ModifyField(ConfigType.DeepLink, stored);
        Deliver();
    }

    static void Deliver()
    {
        if (is_init_over && ConfigUtil.GetField(ConfigType.DeepLink) is { IsTable: true } stored
            && stored[KEY_NORMAL_DEEPLINK] is { IsTable: true } link)
            MsgManager.BroadcastToLua(MsgHelper.Action("user", "action_deep_link_received"), link.print()!);
    }
}
