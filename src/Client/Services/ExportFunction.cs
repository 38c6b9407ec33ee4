using Engine;

namespace Client.Services;

static class ExportFunction
{
    /// <summary>Only iOS has a number for it.</summary>
    public static float GetOSVersion() => 0;

    public static void SafeExit() => Host.Quit();
}
