using Engine;

namespace Client.Diagnostics;

static class LogUtil
{
    /// <summary>For the game server's own log.</summary>
    public static void OperateLog(string text) => Log.Info("operate", text);
}
