using Client.Common.Timing;
using Client.Diagnostics;

namespace Client.Net;

/// <summary>Reports connection events to the console, the behaviour log and the monitor log.</summary>
static class NetTrack
{
    /// <summary>Reports an event. The channel is a connection id or "all".</summary>
    public static void Report(object channel, string text, bool isFailure = false)
    {
        Tell(text, isFailure);
        MonitorLogManager.Instance.Log(MonitorLogType.NetTrack, TimerManager.UnixTime, TimerManager.GameTime, channel, text);
    }

    public static void Tell(string text, bool isFailure = false)
    {
        if (isFailure) Debuger.LogError(text);
        else Debuger.LogRoutineError(text);
        LogManager.CBLog(CB_LOG_TYPE.OTHER, text, null, immediate: true, only_did: false);
    }
}
