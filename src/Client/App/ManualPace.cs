using System.Diagnostics;
using Client.Common.Timing;
using Client.Diagnostics.Reports;
using Client.Net;
using Client.Resources.Update;
using Engine.Frames;
using Engine.Web;

namespace Client.App;

/// <summary>
/// Moves the manual clock of headless runs, screenshots and tests. That clock runs as fast as the machine can, so time-outs would
/// pass before a server could answer. While the client waits for another thread or program, each frame therefore takes real time.
/// </summary>
static class ManualPace
{
    static readonly ManualResetEventSlim s_never = new();

    /// <summary>Whether something is under way that takes real time. Each subsystem with such work has a line here.</summary>
    static bool IsWaiting =>
        WebRequest.AnyIsOpen
        || HttpAppender.IsPosting
        || Loom.HasJobs
        || AssetDownloadManager.IsTransferring
        || AssetUpdateClient.HasWork
        || NetSocketProtocol.IsWaiting;

    /// <summary>Advances the clock by one frame of this length, in seconds.</summary>
    public static void Advance(double seconds)
    {
        var start = Stopwatch.GetTimestamp();
        while (IsWaiting && Stopwatch.GetElapsedTime(start).TotalSeconds < seconds) s_never.Wait(1);
        Clock.Advance(seconds);
    }
}
