using Benchmarks.Measuring;
using Engine;
using Engine.Frames;
using Engine.Scenes;
using Samples;

namespace Benchmarks.Drawn;

/// <summary>
/// The scene "look" in a window, in frames per second by the wall clock. On a software renderer with four cores, low should reach 30.
/// </summary>
static class LookBenchmark
{
    const int Frames = 60;

    public static void Run()
    {
        using var stage = new GameStage("look");
        Stage.InWindow(stage.Options with { ManualClock = false }, () =>
        {
            stage.Connect();
            Sample.Open("look");
            var show = Scene.Find("Game")!.Get<LookShow>()!;
            while (!show.IsReady && !Host.QuitRequested) Host.RunFrame();
            double low = Rate(show, 0), high = Rate(show, 2);
            Console.WriteLine(FormattableString.Invariant(
                $"look at low against high: time {high / low:0.00} ({low:0} to {high:0} frames a second)"));
        });
    }

    /// <summary>The best of some rounds.</summary>
    static double Rate(LookShow show, int level)
    {
        show.SetLevel(level);
        Host.Window.FrameRate = 0;
        return Enumerable.Range(0, 3).Max(_ =>
        {
            var start = Clock.RealTime;
            for (var i = 0; i < Frames; i++) Host.RunFrame();
            return Frames / (Clock.RealTime - start);
        });
    }
}
