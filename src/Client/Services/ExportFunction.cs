using Engine;

namespace Client.Services;

static class ExportFunction
{
    public static void SafeExit() => Host.Quit();
}
