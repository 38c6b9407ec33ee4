using System.Runtime;
using static System.FormattableString;

namespace Benchmarks.Measuring;

/// <summary>
/// A frame's milliseconds on the main thread, and those that went into compiling methods at their first call and into garbage collection.
/// The two parts are by the wall clock, so a busy machine lengthens them.
/// </summary>
readonly record struct SlowFrame(double Time, double Compiling, double Collecting)
{
    public static SlowFrame Measure()
    {
        var compiled = JitInfo.GetCompilationTime(currentThread: true);
        var paused = GC.GetTotalPauseDuration();
        var time = GameStage.TimedStep();
        compiled = JitInfo.GetCompilationTime(currentThread: true) - compiled;
        paused = GC.GetTotalPauseDuration() - paused;
        return new SlowFrame(time, compiled.TotalMilliseconds, paused.TotalMilliseconds);
    }

    public static SlowFrame Longer(SlowFrame one, SlowFrame other) => one.Time >= other.Time ? one : other;

    public override string ToString() => Invariant($"{Time:0} ms (compiling {Compiling:0}, collecting {Collecting:0})");
}
