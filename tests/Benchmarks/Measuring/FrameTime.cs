using System.Diagnostics;

namespace Benchmarks.Measuring;

/// <summary>The main thread's CPU time for one frame, in milliseconds.</summary>
static class FrameTime
{
    const int Rounds = 10;

    /// <summary>The median of some rounds of a quarter second, after a second in which the JIT compiler warms up.</summary>
    public static double Measure(Action frame)
    {
        Round(frame, 1);
        var times = new double[Rounds];
        for (var i = 0; i < Rounds; i++) times[i] = Round(frame, 0.25);
        Array.Sort(times);
        return times[Rounds / 2];
    }

    public static void Print(string what, double ours, double other) =>
        Console.WriteLine(FormattableString.Invariant($"{what}: main thread {ours / other:0.00} ({ours:0.000} ms to {other:0.000} ms)"));

    static double Round(Action frame, double seconds)
    {
        var start = ThreadTime.Milliseconds;
        var clock = Stopwatch.StartNew();
        var count = 0;
        for (; clock.Elapsed.TotalSeconds < seconds || count < 5; count++) frame();
        return (ThreadTime.Milliseconds - start) / count;
    }
}
