using System.Runtime;
using static System.FormattableString;

namespace Benchmarks.Measuring;

/// <summary>
/// A frame's CPU time on the main thread, in milliseconds. Beside it, by the wall clock, stand the time for compiling methods at their
/// first call and the pause for garbage collection, both of which a busy machine lengthens.
/// </summary>
readonly record struct SlowFrame(double Time, double Compiling, double Collecting)
{
    public static SlowFrame Measure()
    {
        var compiled = JitInfo.GetCompilationTime(currentThread: true);
        var paused = GC.GetTotalPauseDuration();
        var start = ThreadTime.Milliseconds;
        GameStage.Step();
        var time = ThreadTime.Milliseconds - start;
        compiled = JitInfo.GetCompilationTime(currentThread: true) - compiled;
        paused = GC.GetTotalPauseDuration() - paused;
        return new SlowFrame(time, compiled.TotalMilliseconds, paused.TotalMilliseconds);
    }

    public static SlowFrame Longer(SlowFrame one, SlowFrame other) => one.Time >= other.Time ? one : other;

    public override string ToString() => Invariant($"{Time:0} ms (compiling {Compiling:0}, collecting {Collecting:0})");
}
