using System.Diagnostics;
using System.Globalization;

namespace Benchmarks.Measuring;

/// <summary>Compares two ways of doing the same, because times alone say little on a busy machine.</summary>
static class Ratio
{
    const int Rounds = 30;

    /// <summary>Long enough for the JIT compiler to optimise short actions, too.</summary>
    static readonly TimeSpan s_least = TimeSpan.FromSeconds(2);

    /// <summary>
    /// Prints the wall-clock time of `ours` divided by that of `other`. Runs them in turns and counts the best round of each.
    /// `tidy` runs after each round and isn't measured.
    /// </summary>
    public static void Print(string what, Action ours, Action other, Action? tidy = null) =>
        Print($"{what}: time", static () => Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency, ours, other, tidy);

    /// <summary>Like Print, but counts only the calling thread's CPU time.</summary>
    public static void PrintMainThread(string what, Action ours, Action other, Action? tidy = null) =>
        Print($"{what}: main thread", static () => ThreadTime.Milliseconds, ours, other, tidy);

    static void Print(string label, Func<double> clock, Action ours, Action other, Action? tidy)
    {
        var oursTime = double.MaxValue;
        var oursBytes = 0L;
        var otherTime = double.MaxValue;
        var otherBytes = 0L;
        var begin = Stopwatch.GetTimestamp();
        for (var round = 0; round < Rounds || Stopwatch.GetElapsedTime(begin) < s_least; round++)
        {
            (var time, oursBytes) = Measure(ours, clock);
            oursTime = Math.Min(oursTime, time);
            tidy?.Invoke();
            (time, otherBytes) = Measure(other, clock);
            otherTime = Math.Min(otherTime, time);
            tidy?.Invoke();
        }
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{label} {oursTime / otherTime:0.00} ({oursTime:0.000} ms to {otherTime:0.000} ms), "
                + $"bytes allocated {oursBytes} to {otherBytes}"));
    }

    static (double Milliseconds, long Bytes) Measure(Action action, Func<double> clock)
    {
        GC.Collect();
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var start = clock();
        action();
        return (clock() - start, GC.GetAllocatedBytesForCurrentThread() - bytes);
    }
}
