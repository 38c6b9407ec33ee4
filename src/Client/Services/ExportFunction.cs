using Engine;

namespace Client.Services;

static class ExportFunction
{
    /// Only iOS has a number for it.
    public static float GetOSVersion() => 0;

    public static void SafeExit() => Host.Quit();
}
