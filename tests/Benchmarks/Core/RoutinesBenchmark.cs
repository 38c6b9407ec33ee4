/*
 * Times how long it takes to deactivate a parent of 1,000 children, each with an endless routine,
 * on a host that is started anew for the case with 20,000 other routines and for the case with
 * none.
 */
using System.Collections;
using Benchmarks.Measuring;
using Engine;
using Engine.Objects;

namespace Benchmarks.Core;

/// <summary>Hiding 1,000 objects with a routine each must cost the same however many other routines run.</summary>
static class RoutinesBenchmark
{
    sealed class Waiter : Behaviour
    {
        protected override void OnEnable() => StartRoutine(Forever());

        static IEnumerator Forever()
        {
            while (true) yield return null;
        }
    }

    public static void Run() =>
        FrameTime.Print("hide 1,000 objects with routines beside 20,000 other routines, against beside none", Hide(20_000), Hide(0));

    /// <summary>The median time of hiding alone; showing again isn't measured.</summary>
    static double Hide(int others)
    {
        Host.Start(new HostOptions());
        var window = new SceneObject("window");
        // Items 0 to 999 go under the window and the rest get no parent, so with 20,000 others the
        // switch concerns 1,000 of 21,000 objects.
        for (var i = 0; i < 1000 + others; i++) new SceneObject("item", i < 1000 ? window.Transform : null).Add<Waiter>();
        var times = new double[1000];
        for (var i = 0; i < times.Length; i++)
        {
            var start = ThreadTime.Milliseconds;
            window.Active = false;
            times[i] = ThreadTime.Milliseconds - start;
            // Outside the timed span: the items must be active again before the next round can
            // hide them.
            window.Active = true;
            Host.RunFrame();
        }
        Host.Stop();
        Array.Sort(times);
        return times[times.Length / 2];
    }
}
