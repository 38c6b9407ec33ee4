using Client.Diagnostics;
using Client.Net.Http;
using Client.Presentation.Quality;
using Client.Resources;
using Client.Services.Outside;
using Engine;
using Protocol.Files;

namespace Client.App;

/// <summary>Set-up that must run after Host has started and before the first scene opens.</summary>
static class Launch
{
    public static void Prepare(string? server, string? web, string? shipped = null)
    {
        Guard();
        Connect(server, web, shipped);
    }

    /// <summary>Keeps secrets out of the log, and file access inside the client's folders.</summary>
    public static void Guard()
    {
        Log.Mask = Secrets.MaskedForLog;
        Fence.Set(readOnly: Folders.Content, writable: Folders.Data);
    }

    /// <summary>Sets the servers' addresses. Null keeps the configured one.</summary>
    /// <param name="shipped">A folder that holds the shipped copies of assets, in place of the streaming assets.</param>
    public static void Connect(string? server, string? web, string? shipped)
    {
        if (shipped != null)
        {
            AssetUpdateManager.ShippedFolder = shipped;
            Fence.AllowReading(shipped);
        }
        if (server != null) LocalHost.Choose(server);
        if (web != null)
        {
            NetHttp.s_ip_url = web + "/get_ip";
            OutsideServices.SocialAddress = web + "/social/";
        }
    }

    /// <summary>Fixes the device level for this run, from 0 for low. Null leaves the choice to the settings and the scripts.</summary>
    public static void HoldDeviceLevel(int? level) => DeviceManager.HeldLevel = (DeviceManager.DeviceType?)level;
}
