using Client.Common.Timing;
using Engine;
using Engine.Frames;
using Testing;
using Xunit;

namespace Client.Tests.Common;

public class TimerTests : Headless
{
    readonly List<string> _fired = [];

    public TimerTests()
    {
        TimerManager.SetGameTime(0);
        TimerManager.Init();
    }

    public override void Dispose()
    {
        TimerManager.UnInit();
        base.Dispose();
    }

    void Add(string name, long second, long type = TimerInfo.NoType, Action? then = null, Func<TimerInfo, bool>? guard = null)
    {
        var timer = new TimerInfo(second, param =>
        {
            _fired.Add((string)param["name"]!);
            then?.Invoke();
        }, type, guard);
        timer.AddParam("name", name);
        TimerManager.AddTimer(timer);
    }

    string AfterCheck()
    {
        TimerManager.CheckTimer();
        return string.Join(' ', _fired);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(40 * 3600)]
    public void Server_seconds_count_the_milliseconds_of_the_sync(double hoursBefore)
    {
        Frame(hoursBefore);
        Assert.Equal((long)hoursBefore, TimerManager.GameTime);
        TimerManager.SetGameTime(1_700_000_000_500);
        Frame(0.25);
        Assert.Equal((1_700_000_000, 1_700_000_000, 1_700_000_000_750),
            (TimerManager.GameTime, TimerManager.FrameGameTime, TimerManager.GameTimeMs));
        Clock.Advance(0.25);
        Assert.Equal((1_700_000_001, 1_700_000_000, 1_700_000_001_000),
            (TimerManager.GameTime, TimerManager.FrameGameTime, TimerManager.GameTimeMs));
        Host.Stop();
        Host.Start(Options);
        Assert.Equal(0, TimerManager.GameTimeMs);
    }

    [Fact]
    public void Timers_fire_once_within_a_second_newest_first()
    {
        Add("old", 2);
        Add("new", 2);
        Frames(3, 0.5);
        Assert.Empty(_fired);
        Frames(6, 0.5);
        Assert.Equal(["new", "old"], _fired);
    }

    [Fact]
    public void One_timer_of_a_type_is_pending()
    {
        Add("a", 0, 5);
        Add("x", 0);
        Add("b", 0, 5);
        Add("c", 0, 6);
        TimerManager.RemoveTimer(6);
        Assert.Null(TimerManager.GetTimer(6));
        Assert.Equal("b x", AfterCheck());
    }

    [Fact]
    public void Callbacks_may_change_the_timers()
    {
        Add("removed", 0, 1);
        Add("again", 0, 2, () => Add("again", 0, 2));
        Add("remover", 0, 3, () => TimerManager.RemoveTimer(1));
        Assert.Equal("remover again", AfterCheck());
        Add("end", 0, 3, TimerManager.UnInit);
        Assert.Equal("remover again end", AfterCheck());
        Frames(3, 1);
        Assert.Equal(3, _fired.Count);
    }

    [Fact]
    public void Guards_hold_back_their_own_timer_only()
    {
        Expect("type 7");
        Expect("type 8");
        var open = false;
        Add("healthy", 0);
        Add("guarded", 0, 6, null, _ => open);
        Add("broken guard", 0, 7, null, _ => throw new InvalidOperationException());
        Add("broken", 0, 8, () => throw new InvalidOperationException());
        Assert.Equal("broken healthy", AfterCheck());
        TimerManager.RemoveTimer(7);
        open = true;
        Assert.Equal("broken healthy guarded", AfterCheck());
    }
}
