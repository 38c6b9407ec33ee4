using Client.Common;
using Client.Net.Http;
using Engine;

namespace Client.Script;

/// <summary>What scripts ask of services outside the game.</summary>
static partial class ZVUtil
{
    /// <summary>The callback gets status and text of the answer; 0 and nothing if none came within so many seconds.</summary>
    public static void AsyncPostRequest(string url, string json, Callback<int, string>? callback, int timeout) =>
        NetHttp.AsyncPostRequest(url, json, callback, timeout);

    /// <summary>Only addresses of pages and of mail: they come from scripts and servers, and anything else could start a program.</summary>
    public static void OpenURL(string url)
    {
        var isAddress = Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https" or "mailto";
        var shown = address?.GetLeftPart(UriPartial.Path);      // what follows may be secret
        if (!isAddress) Engine.Log.Warning(Channel, $"'{shown}' isn't opened: only http, https and mailto addresses are");
        else if (!Host.Window.OpenAddress(address!.AbsoluteUri)) Engine.Log.Info(Channel, $"There is no program here that shows '{shown}'");
    }
}
