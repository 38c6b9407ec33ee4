using Client.Common.Timing;
using Testing;
using Xunit;
using ZorvGame;

namespace Client.Tests.Common;

public class FrameCostTests : Headless
{
    [Fact]
    public void Waiting_costs_no_memory()
    {
        var events = new CTimeEventMgr();
        Loom.Initialize();
        TimerManager.Init();
        for (var i = 0; i < 1000; i++)
        {
            events.RegisterEvent(1e6, 0, 1, 1, null, null);
            Loom.QueueOnMainThread(() => { }, 1e6);
            TimerManager.AddTimer(new TimerInfo(long.MaxValue, null));
        }
        void Run()
        {
            for (var i = 0; i < 100; i++)
            {
                Frame();
                events.Update(0, 1f / 60);
            }
        }
        Run();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Run();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        TimerManager.UnInit();
    }
}
