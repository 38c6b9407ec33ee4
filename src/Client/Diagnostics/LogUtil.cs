using Engine;

namespace Client.Diagnostics;

static class LogUtil
{
    /// <summary>Writes a line meant for the game server's log.</summary>
    public static void OperateLog(string text) => Log.Info("operate", text);
}
