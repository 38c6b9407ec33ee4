using Benchmarks.Measuring;
using Client.UI.Framework;
using Engine;
using Engine.Inputs;
using Samples;

namespace Benchmarks.Drawn;

static class EditorBenchmark
{
    /// <summary>Needs a screen. In a stroke's frame the button is held and the pointer moves on, over cells of another colour.</summary>
    public static void Run(string scene)
    {
        using var stage = new GameStage(scene);
        Stage.InWindow(stage.Options with { ManualClock = false }, () =>
        {
            stage.Connect();
            Sample.Open(scene);
            while (ZVUIManager.root?.Find("ui") == null) Host.RunFrame();
            Host.Window.FrameRate = 0;
            var idle = FrameTime.Measure(Host.RunFrame);
            var step = 0;
            Input.Post(InputEvent.Mouse(InputKind.ButtonDown, 240, 120));
            FrameTime.Print("a frame of a stroke, against an idle one", FrameTime.Measure(() =>
            {
                step++;
                Input.Post(InputEvent.Mouse(InputKind.Move, 240 + step % 20 * 28, 120 + step / 20 % 20 * 28));
                Host.RunFrame();
            }), idle);
        });
    }
}
