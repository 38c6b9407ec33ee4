using Client.Common.Timing;
using Client.Diagnostics;

namespace Client.Net;

/// <summary>Reports connection events to the console, the behaviour log and the monitor log.</summary>
static class NetTrack
{
    /// <summary>Reports an event. The channel is a connection id or "all".</summary>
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
