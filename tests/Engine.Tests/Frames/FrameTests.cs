using System.Collections;
using Engine.Frames;
using Engine.Objects;
using Testing;
using Xunit;

namespace Engine.Tests.Frames;

public sealed class FrameTests : Headless
{
    sealed class Counter : Behaviour
    {
        public int Steps, FixedSteps;
        public double FixedDelta;
        protected internal override void Step() => Steps++;

        protected internal override void FixedStep()
        {
            FixedSteps++;
            FixedDelta = Clock.Delta;
        }

        public IEnumerator Wait()
        {
            while (true) yield return null;
        }
    }

    [Fact]
    public void Fixed_steps_follow_scaled_time_and_long_frames_count_as_a_third_of_a_second()
    {
        var counter = new SceneObject("counter").Add<Counter>();
        Frame(0);
        Clock.FixedDelta = 0.064;
        Assert.Throws<ArgumentOutOfRangeException>(() => Clock.FixedDelta = 0);        // the fixed-step loop would never end
        Frames(100, 0.064);
        Assert.Equal((100, 0.064), (counter.FixedSteps, counter.FixedDelta));
        Clock.Scale = 0;
        Frames(10, 0.064);
        Assert.Equal((100, 111, 0.0), (counter.FixedSteps, counter.Steps, Clock.Delta));
        Clock.Scale = 1;
        Frame(60);
        Assert.Equal(105, counter.FixedSteps);
        Assert.Equal((60, 1.0 / 3, 112L), (Clock.UnscaledDelta, Clock.Delta, Clock.Frame));
    }

    [Fact]
    public void A_frame_of_thousands_of_objects_allocates_nothing()
    {
        var parent = new SceneObject("parent").Transform;
        for (var i = 0; i < 5000; i++)
        {
            var item = new SceneObject("item", parent);
            if (i % 10 != 0) continue;
            var counter = item.Add<Counter>();
            if (i % 25 == 0) counter.StartRoutine(counter.Wait());
        }
        Frames(100);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void A_manual_clock_can_go_on_in_real_time()
    {
        Frames(2, 0.5);
        Clock.FollowRealTime();
        Host.RunFrame();
        Host.RunFrame();
        Assert.False(Clock.IsManual);
        Assert.InRange(Clock.UnscaledTime, 1.001, 5);
    }
}
