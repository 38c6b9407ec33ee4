using Engine;

namespace Client.Diagnostics;

/// <summary>Tells the collector of events what goes wrong before a player is in the game.</summary>
static class UDPSender
{
    public static void sendMessage(string text) => Log.Info("event", text);
}
