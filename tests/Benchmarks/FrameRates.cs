using System.Diagnostics;

namespace Benchmarks;

/// Frames per second and processor time of something that draws.
readonly record struct FrameRates(double FramesPerSecond, double ProcessorMilliseconds)
{
    /// Runs for some seconds, after a start that doesn't count.
    public static FrameRates Measure(Action frame, double seconds = 3)
    {
        for (var i = 0; i < 60; i++) frame();
        var process = Process.GetCurrentProcess();
        var processor = process.TotalProcessorTime;
        var clock = Stopwatch.StartNew();
        var count = 0;
        for (; clock.Elapsed.TotalSeconds < seconds; count++) frame();
        process.Refresh();
        return new FrameRates(count / clock.Elapsed.TotalSeconds, (process.TotalProcessorTime - processor).TotalMilliseconds / count);
    }

    public static void Print(string a, FrameRates ours, string b, FrameRates theirs)
    {
        Console.WriteLine($"{a,-24}{ours}");
        Console.WriteLine($"{b,-24}{theirs}");
        Console.WriteLine($"{"ratio",-24}{ours.FramesPerSecond / theirs.FramesPerSecond:0.00} times the frames, {ours.ProcessorMilliseconds / theirs.ProcessorMilliseconds:0.00} times the processor time");
    }

    public override string ToString() => $"{FramesPerSecond,8:0.0} frames/s {ProcessorMilliseconds,8:0.00} ms of processor time for each frame";
}
