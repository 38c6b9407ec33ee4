using Client.Net.Http;
using Engine;
using Protocol.Files;

namespace Client.App;

/// What the client needs to know after `Host` has started and before its first scene opens.
static class Launch
{
    /// The addresses of a game server and of the web server beside it; null: those of the settings.
    public static void Prepare(string? server, string? web)
    {
        Fence.Set(readOnly: Folders.Content, writable: Folders.Data);
        if (server != null) Const.UseServer(server);
        if (web != null) NetHttp.s_ip_url = web + "/get_ip";
    }
}
