using Engine;

namespace Client.Services;

static class ExportFunction
{
    /// <summary>The numeric system version. Only iOS has one, so it is 0 here.</summary>
    public static float GetOSVersion() => 0;

    public static void SafeExit() => Host.Quit();
}
