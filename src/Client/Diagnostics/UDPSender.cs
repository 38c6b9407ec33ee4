using Engine;

namespace Client.Diagnostics;

/// <summary>Reports to the event collector what goes wrong before the player is in the game.</summary>
static class UDPSender
{
    public static void sendMessage(string text) => Log.Info("event", text);

    /// <summary>Sends the text with the device's id, but nothing about the player.</summary>
    public static void sendMessageOnlyDeviceid(string text) => Log.Info("event", text);
}
