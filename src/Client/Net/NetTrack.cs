using Client.Common.Timing;
using Client.Diagnostics;
using Client.Diagnostics.Statistics;
using Client.Services;

namespace Client.Net;

/// <summary>Reports connection events to the console, the behaviour log and the monitor log.</summary>
static class NetTrack
{
    /// <summary>Reports an event. The channel is a connection id or "all".</summary>
    public static void Report(object channel, string text, bool isFailure = false)
    {
        Tell(text, isFailure);
        MonitorLogManager.Instance?.Log(MonitorLogType.NetTrack, TimerManager.UnixTime, TimerManager.GameTime, channel, text);
    }

    /// <summary>Reports the end point that the next connection will use.</summary>
    public static void ReportChoice(string host, int port) =>
        LogManager.CBLog(CB_LOG_TYPE.OTHER, $"choose host: {host} port: {port} region name: {ZVCountryCode.GetCountryCode()}", null,
            immediate: true, only_did: true);

    public static void Tell(string text, bool isFailure = false)
    {
        if (isFailure) Debuger.LogError(text);
        else Debuger.LogRoutineError(text);
        // Without a collector, this would print the line once more, and for each of the many attempts while no server answers.
        if (Collectors.Behaviour != "") LogManager.CBLog(CB_LOG_TYPE.OTHER, text, null, immediate: true, only_did: false);
    }
}
