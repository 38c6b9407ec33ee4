/*
 * Compares ten host frames, in which 10,000 Counter behaviours count their steps, with ten passes
 * over an array of delegates that do the same increment on Plain objects.
 */
using Benchmarks.Measuring;
using Engine;
using Engine.Objects;

namespace Benchmarks.Core;

/// <summary>10,000 behaviours with a frame step, against calling as many delegates from an array.</summary>
static class StepsBenchmark
{
    const int Count = 10000;

    sealed class Counter : Behaviour
    {
        public int Steps;
        protected internal override void Step() => Steps++;
    }

    sealed class Plain
    {
        public int Steps;
        public void Step() => Steps++;
    }

    public static void Run()
    {
        Host.Start(new HostOptions());
        for (var i = 0; i < Count; i++) new SceneObject("counter").Add<Counter>();
        var calls = new Action[Count];
        // Each delegate is bound to a Plain of its own, so the loop too has to visit 10,000
        // separate objects in memory, not one counter over and over.
        for (var i = 0; i < Count; i++) calls[i] = new Plain().Step;
        Ratio.Print("10 frames of 10,000 steps, against a loop over delegates",
            () =>
            {
                for (var frame = 0; frame < 10; frame++) Host.RunFrame();
            },
            () =>
            {
                for (var frame = 0; frame < 10; frame++)
                    foreach (var call in calls) call();
            });
        Host.Stop();
    }
}
