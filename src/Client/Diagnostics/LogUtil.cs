using Engine;

namespace Client.Diagnostics;

static class LogUtil
{
    /// For the game server's own log.
    public static void OperateLog(string text) => Log.Info("operate", text);
}
