using System.Collections.Concurrent;
using Benchmarks.Measuring;
using Client.Common.Timing;
using Engine;

namespace Benchmarks.Core;

/// <summary>Four threads hand over 100,000 actions while the main thread runs them.</summary>
static class LoomBenchmark
{
    const int Threads = 4, Actions = 25_000;

    static int s_ran;
    static readonly Action s_action = static () => s_ran++;
    static readonly ConcurrentQueue<Action> s_queue = new();

    public static void Run()
    {
        Host.Start(new HostOptions());
        Loom.Initialize();
        Ratio.Print("hand over 100,000 actions from four threads, against a bare ConcurrentQueue",
            () => HandOver(static () => Loom.QueueOnMainThread(s_action), Host.RunFrame),
            () => HandOver(static () => s_queue.Enqueue(s_action), static () =>
            {
                while (s_queue.TryDequeue(out var action)) action();
            }));
        Host.Stop();
    }

    static void HandOver(Action queue, Action runAll)
    {
        s_ran = 0;
        for (var i = 0; i < Threads; i++)
        {
            new Thread(() =>
            {
                for (var n = 0; n < Actions; n++) queue();
            }).Start();
        }
        while (s_ran < Threads * Actions) runAll();
    }
}
