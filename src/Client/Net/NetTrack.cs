using Client.Common.Timing;
using Client.Diagnostics;
using Client.Diagnostics.Statistics;
using Client.Services;
using Engine;

namespace Client.Net;

/// <summary>
/// Reports connection events to the console, the behaviour log and the monitor log. While no server answers, the client tries to connect
/// five times a second, so an event that keeps coming is reported only now and then.
/// </summary>
static class NetTrack
{
    static readonly LogRepeats s_repeats = new();

    /// <summary>Reports an event. The channel is a connection id or "all".</summary>
    public static void Report(object channel, string text, bool isFailure = false)
    {
        if (!Tell(text, isFailure)) return;
        MonitorLogManager.Instance?.Log(MonitorLogType.NetTrack, TimerManager.UnixTime, TimerManager.GameTime, channel, text);
    }

    /// <summary>Reports the end point that the next connection will use.</summary>
    public static void ReportChoice(string host, int port) =>
        LogManager.CBLog(CB_LOG_TYPE.OTHER, $"choose host: {host} port: {port} region name: {ZVCountryCode.GetCountryCode()}", null,
            immediate: true, only_did: true);

    /// <summary>Returns false for an event that has just been reported often enough.</summary>
    public static bool Tell(string text, bool isFailure = false)
    {
        if (isFailure) Debuger.LogError(text);
        else Debuger.LogRoutineError(text);
        var isTold = LogRepeats.IsTold(s_repeats.Count(text, Environment.TickCount64));
        if (isTold) LogManager.CBLog(CB_LOG_TYPE.OTHER, text, null, immediate: true, only_did: false);
        return isTold;
    }
}
