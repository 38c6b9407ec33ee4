using System.Runtime.InteropServices;

namespace Benchmarks.Measuring;

/// <summary>
/// The CPU time of the calling thread. It leaves out the driver's rasteriser threads and whatever else runs on the machine.
/// </summary>
static partial class ThreadTime
{
    public static double Milliseconds
    {
        get
        {
            if (OperatingSystem.IsWindows())
            {
                // Windows counts in ticks of about 16 ms, so only long rounds are exact there.
                const nint CurrentThread = -2;
                GetThreadTimes(CurrentThread, out _, out _, out var kernel, out var user);
                return (kernel + user) / 1e4;
            }
            var threadClock = OperatingSystem.IsMacOS() ? 16 : 3;
            if (ClockGetTime(threadClock, out var time) != 0)
                throw new InvalidOperationException("The system has no CPU clock for threads");
            return time.Seconds * 1e3 + time.Nanoseconds / 1e6;
        }
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ClockGetTime(int clock, out TimeSpec time);

    [LibraryImport("kernel32")]
    private static partial void GetThreadTimes(nint thread, out long created, out long ended, out long kernel, out long user);

    readonly record struct TimeSpec(long Seconds, long Nanoseconds);
}
