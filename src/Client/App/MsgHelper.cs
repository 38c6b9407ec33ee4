using Client.Diagnostics;

namespace Client.App;

static class MsgHelper
{
    public static string Action(string plugin, string? action)
    {
        if (string.IsNullOrEmpty(action)) Debuger.LogError("MsgHelper.Event action null.");
        return plugin + ":" + action;
    }
}
