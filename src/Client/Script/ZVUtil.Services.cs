using Client.Common;
using Client.Net.Http;
using Client.Services;
using Engine;

namespace Client.Script;

/// <summary>Gives scripts access to services outside the game.</summary>
static partial class ZVUtil
{
    /// <summary>Posts JSON. The callback gets the response's status and text, or 0 and "" if none came within timeout seconds.</summary>
    public static void AsyncPostRequest(string url, string json, Callback<int, string>? callback, int timeout) =>
        NetHttp.AsyncPostRequest(url, json, callback, timeout);

    public static void SkAdUpdateConversionValue(int val) => ExportFunction.SkAdUpdateConversionValue(val, null);

    /// <summary>Opens an http, https or mailto URL. Others are refused: URLs come from scripts and servers, and could start a program.</summary>
    public static void OpenURL(string url)
    {
        var isAddress = Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https" or "mailto";
        var shown = address?.GetLeftPart(UriPartial.Path);      // the query may contain secrets, so it isn't logged
        if (!isAddress) Engine.Log.Warning(Channel, $"'{shown}' isn't opened: only http, https and mailto addresses are");
        else if (!Host.Window.OpenAddress(address!.AbsoluteUri)) Engine.Log.Info(Channel, $"There is no program here that shows '{shown}'");
    }
}
