using Engine;

namespace Client.Diagnostics;

/// Tells the collector of events what goes wrong before a player is in the game.
static class UDPSender
{
    public static void sendMessage(string text) => Log.Info("event", text);
}
