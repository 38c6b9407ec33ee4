using Client.Common.Timing;
using Client.Diagnostics;

namespace Client.Net;

/// <summary>Tells console, behaviour log and monitor what becomes of connections.</summary>
static class NetTrack
{
    /// <summary>The channel is its number, or "all".</summary>
    public static void Report(object channel, string text)
    {
        Tell(text);
        MonitorLogManager.Instance.Log(MonitorLogType.NetTrack, TimerManager.UnixTime, TimerManager.GameTime, channel, text);
    }

    public static void Tell(string text)
    {
        Debuger.LogError(text);
        LogManager.CBLog(CB_LOG_TYPE.OTHER, text, null, immediate: true, only_did: false);
    }
}
