using Client.Net.Http;
using Engine;
using Protocol.Files;

namespace Client.App;

/// <summary>Set-up that must run after Host has started and before the first scene opens.</summary>
static class Launch
{
    /// <summary>Limits file access to the client's folders and sets the game and web server addresses. Null keeps the configured address.</summary>
    public static void Prepare(string? server, string? web)
    {
        Fence.Set(readOnly: Folders.Content, writable: Folders.Data);
        if (server != null) Const.UseServer(server);
        if (web != null) NetHttp.s_ip_url = web + "/get_ip";
    }
}
