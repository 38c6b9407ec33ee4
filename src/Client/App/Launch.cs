using Client.Net.Http;
using Engine;
using Protocol.Files;

namespace Client.App;

/// <summary>What the client needs to know after `Host` has started and before its first scene opens.</summary>
static class Launch
{
    /// <summary>The addresses of a game server and of the web server beside it; null: those of the settings.</summary>
    public static void Prepare(string? server, string? web)
    {
        Fence.Set(readOnly: Folders.Content, writable: Folders.Data);
        if (server != null) Const.UseServer(server);
        if (web != null) NetHttp.s_ip_url = web + "/get_ip";
    }
}
