/*
 * Holds a drawing action's frame rate and processor time per frame, measures them, and prints two
 * such results with their ratios.
 */
using System.Diagnostics;

namespace Benchmarks;

/// <summary>Frames per second and processor time of something that draws.</summary>
readonly record struct FrameRates(double FramesPerSecond, double ProcessorMilliseconds)
{
    const int Rounds = 10;

    /// <summary>The best of some rounds of half a second, after a start that doesn't count.</summary>
    public static FrameRates Measure(Action frame)
    {
        for (var i = 0; i < 60; i++) frame();
        // The worst possible values, so the first round replaces both.
        var best = new FrameRates(0, double.MaxValue);
        for (var round = 0; round < Rounds; round++)
        {
            var processor = Environment.CpuUsage.TotalTime;
            var clock = Stopwatch.StartNew();
            var count = 0;
            for (; clock.Elapsed.TotalSeconds < 0.5; count++) frame();
            // The clock is read again after the loop, so a last frame that overruns the half
            // second counts in full: 20 frames in 0.52 s give 38.5 a second. Processor time covers
            // the whole process, so with several threads it can exceed the elapsed time.
            var (rate, time) = (count / clock.Elapsed.TotalSeconds, (Environment.CpuUsage.TotalTime - processor).TotalMilliseconds / count);
            // The two figures are chosen separately and may come from different rounds.
            best = new FrameRates(Math.Max(best.FramesPerSecond, rate), Math.Min(best.ProcessorMilliseconds, time));
        }
        return best;
    }

    public static void Print(string a, FrameRates ours, string b, FrameRates theirs)
    {
        Console.WriteLine($"{a,-24}{ours}");
        Console.WriteLine($"{b,-24}{theirs}");
        // Above 1 is better for the frames, below 1 for the processor time.
        Console.WriteLine($"{"ratio",-24}{ours.FramesPerSecond / theirs.FramesPerSecond:0.00} times the frames, {ours.ProcessorMilliseconds / theirs.ProcessorMilliseconds:0.00} times the processor time");
    }

    public override string ToString() => $"{FramesPerSecond,8:0.0} frames/s {ProcessorMilliseconds,8:0.00} ms of processor time for each frame";
}
