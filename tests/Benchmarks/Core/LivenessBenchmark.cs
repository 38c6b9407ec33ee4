using Benchmarks.Measuring;
using Client.Script;
using Engine.Objects;

namespace Benchmarks.Core;

static class LivenessBenchmark
{
    static int s_gone;

    public static void Run()
    {
        Engine.Host.Start(new Engine.HostOptions());
        var all = Enumerable.Range(0, 10_000).Select(_ => new SceneObject("o").Transform).ToArray();
        Ratio.Print("IsTransNull, against the engine's own test", () =>
        {
            for (var round = 0; round < 100; round++)
                foreach (var trans in all) s_gone += ZVUtil.IsTransNull(trans) ? 1 : 0;
        }, () =>
        {
            for (var round = 0; round < 100; round++)
                foreach (var trans in all) s_gone += trans == null ? 1 : 0;
        });
        Engine.Host.Stop();
    }
}
