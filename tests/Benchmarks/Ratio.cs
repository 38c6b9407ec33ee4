using System.Diagnostics;

namespace Benchmarks;

/// <summary>Compares two ways of doing the same, because times alone say little on a busy machine.</summary>
static class Ratio
{
    const int Rounds = 30;

    /// <summary>Long enough for the compiler to have done its best with short actions, too.</summary>
    static readonly TimeSpan s_least = TimeSpan.FromSeconds(2);

    /// <summary>
    /// Prints what `ours` takes for each unit that `other` takes. Runs them in turns and counts the best round of each.
    /// `tidy` runs after each round and isn't measured.
    /// </summary>
    public static void Print(string what, Action ours, Action other, Action? tidy = null)
    {
        var (oursTime, oursBytes) = (long.MaxValue, 0L);
        var (otherTime, otherBytes) = (long.MaxValue, 0L);
        long begin = Stopwatch.GetTimestamp();
        for (int round = 0; round < Rounds || Stopwatch.GetElapsedTime(begin) < s_least; round++)
        {
            (long time, oursBytes) = Measure(ours);
            oursTime = Math.Min(oursTime, time);
            tidy?.Invoke();
            (time, otherBytes) = Measure(other);
            otherTime = Math.Min(otherTime, time);
            tidy?.Invoke();
        }
        Console.WriteLine(FormattableString.Invariant(
            $"{what}: time {(double)oursTime / otherTime:0.00} ({Milliseconds(oursTime)} to {Milliseconds(otherTime)}), bytes allocated {oursBytes} to {otherBytes}"));
    }

    static (long Time, long Bytes) Measure(Action action)
    {
        GC.Collect();
        long bytes = GC.GetAllocatedBytesForCurrentThread();
        long start = Stopwatch.GetTimestamp();
        action();
        return (Stopwatch.GetTimestamp() - start, GC.GetAllocatedBytesForCurrentThread() - bytes);
    }

    static string Milliseconds(long ticks) => FormattableString.Invariant($"{ticks * 1000.0 / Stopwatch.Frequency:0.000} ms");
}
