using System.Collections.Concurrent;
using Client.Common.Timing;
using Engine;
using Engine.Frames;
using Samples;
using Testing;
using Xunit;

namespace Client.Tests.Common;

public class LoomTests : Headless
{
    [Fact]
    public void Every_action_of_every_thread_runs_once_in_its_order()
    {
        const int threads = 4, actions = 10_000;
        var main = Environment.CurrentManagedThreadId;
        var seen = new List<int>[threads];
        var output = Log.Output;
        Log.Output = TextWriter.Null;
        for (var i = 0; i < threads * actions / 100; i++) Expect("LoomTests");

        var workers = Enumerable.Range(0, threads).Select(t => new Thread(() =>
        {
            seen[t] = [];
            for (var i = 0; i < actions; i++)
            {
                var number = i;
                Loom.QueueOnMainThread(() =>
                {
                    Assert.Equal(main, Environment.CurrentManagedThreadId);
                    seen[t].Add(number);
                    if (number % 100 == 0) throw new InvalidOperationException();
                });
            }
        })).ToList();
        workers.ForEach(w => w.Start());
        Loom.Initialize();
        while (workers.Any(w => w.IsAlive)) Frame();
        Frame();

        Log.Output = output;
        Assert.All(seen, numbers => Assert.Equal(Enumerable.Range(0, actions), numbers));
    }

    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(0, 0, 1)]
    [InlineData(0.001, 1, 1)]
    [InlineData(0.025, 1, 2)]
    [InlineData(0.001, 0, null)]
    [InlineData(-1, 0, 1)]
    public void Delays_are_scaled(double delay, double scale, int? expected)
    {
        Loom.Initialize();
        Clock.Scale = scale;
        int? ranIn = null;
        Loom.QueueOnMainThread(() => ranIn = (int)Clock.Frame, delay);
        Frames(5);
        Assert.Equal(expected, ranIn);
    }

    [Fact]
    public void Delayed_actions_run_as_queued_unless_taken_back()
    {
        Loom.Initialize();
        var ran = "";
        var a = () => { ran += "a"; };
        Loom.QueueOnMainThread(a, 0.02);
        Loom.QueueOnMainThread(() => ran += "b", 0.01);
        Loom.QueueOnMainThread(a, 0.02);
        Loom.QueueOnMainThread(a);
        Loom.RemoveOnMainThread(a);
        Frame(0.1);
        Assert.Equal("aba", ran);
    }

    [Fact]
    public void Another_scene_keeps_the_dispatcher()
    {
        var first = Loom.Current;
        var ran = false;
        Loom.QueueOnMainThread(() => ran = true);
        Sample.Open("objects");
        Frame();
        Assert.True(ran && first != null && first == Loom.Current);
    }

    [Fact]
    public void The_next_client_in_a_process_begins_anew()
    {
        Loom.Initialize();
        var ran = "";
        Loom.QueueOnMainThread(() => ran += "a");
        Loom.QueueOnMainThread(() => ran += "b", 0.01);
        Restart();
        Loom.QueueOnMainThread(() => ran += "c");
        Loom.Initialize();
        Frames(5);
        Assert.Equal("c", ran);
    }

    [Fact]
    public void At_most_two_jobs_run_at_once_and_all_end()
    {
        Expect("At_most_two_jobs");
        Assert.Throws<ArgumentNullException>(() => Loom.RunAsync(null!));
        var running = 0;
        var counts = new ConcurrentBag<int>();
        using var ended = new CountdownEvent(7);
        void Job(int number)
        {
            counts.Add(Interlocked.Increment(ref running));
            if (number is 0 or 1) Loom.RunAsync(() => Job(5));
            Thread.SpinWait(100_000);
            Interlocked.Decrement(ref running);
            if (number == 2) throw new InvalidOperationException();     // this job's logged error marks its end
            ended.Signal();
        }
        void Logged(LogLine line) => ended.Signal();
        Log.Written += Logged;
        for (var i = 0; i < 5; i++)
        {
            var number = i;
            Loom.RunAsync(() => Job(number));
        }
        Assert.True(ended.Wait(10_000, TestContext.Current.CancellationToken));
        Log.Written -= Logged;
        Assert.InRange(counts.Max(), 1, 2);
    }
}
