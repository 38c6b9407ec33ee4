using Testing;
using Xunit;
using ZorvGame;

namespace Client.Tests.Common;

public class TimedEventTests : Headless
{
    readonly CTimeEventMgr _events = new();

    [Theory]
    [InlineData(1, 0, 2, 3, false, "1 3 5")]
    [InlineData(1, 1, 2, 2, false, "1 1.5 3.5 4")]
    [InlineData(1, 0, 2, 1, true, "1")]
    [InlineData(0, 0, 2, 1, false, "0.5")]
    [InlineData(0, 0, 3, 0, false, "0.5 3.5 6.5 9.5")]
    public void Events_come_in_cycles(double due, double life, double interval, int cycles, bool fails, string expected)
    {
        if (fails) Expect("timed event 1");
        var now = 0.0;
        var called = new List<double>();
        _events.RegisterEvent(due, life, interval, cycles, _ =>
        {
            called.Add(now);
            if (fails) throw new InvalidOperationException();
        }, null);
        for (; now < 10; _events.Update((float)now, 0.5f)) now += 0.5;
        Assert.Equal(expected, string.Join(' ', called));
        Assert.Equal(10_000, _events.GetServerTickCountTime());
        Assert.Equal(cycles == 0, _events.GetEvent(1) != null);
    }

    [Fact]
    public void Callbacks_may_change_the_events()
    {
        var called = "";
        uint a = 0, c = 0;
        a = _events.RegisterEvent(0, 0, 1, 1, _ =>
        {
            called += "a";
            if (called.Length < 4) _events.ResetEvent(a, 0, 0, 1, 1, _events.GetEvent(a)!.m_kFunction, null);   // in its last cycle
            _events.UnRegisterEvent(c);
        }, null);
        _events.ResetEvent(2, 0, 0, 0, 0, _ => called += "b", null);
        c = _events.RegisterEvent(0, 0, 0, 0, _ => called += "c", null);
        Assert.Equal(3u, c);
        for (var i = 0; i < 4; i++) _events.Update(0, 1);
        Assert.Equal("abcabbb", called);

        _events.RegisterEvent(0, 0, 1, 1, _ => _events.Clear(), null);
        _events.RegisterEvent(0, 0, 1, 1, _ => called = "still there", null);
        _events.Update(0, 1);
        Assert.Equal("abcabbb", called);
    }

    [Fact]
    public void The_clock_stays_exact_for_days()
    {
        _events.Update(0, 131_072);
        for (var i = 0; i < 1440; i++) _events.Update(0, 1f / 144);
        Assert.InRange(_events.GetServerTickCountTime(), 131_081_999, 131_082_001);
    }

    [Theory]
    [InlineData(360, true)]
    [InlineData(1079, true)]
    [InlineData(1800, true)]
    [InlineData(359, false)]
    [InlineData(1080, false)]
    [InlineData(-1, false)]
    public void Day_and_night(int minutes, bool isDay)
    {
        _events.SetServerGameTime(minutes);
        Assert.Equal((minutes, isDay), (_events.GetServerGameTime(), _events.IsGameTimeDay()));
    }

    [Fact]
    public void Dates_are_those_of_the_games_home()
    {
        Assert.Equal("1970-01-01 08:00:00", CTimeEventMgr.ChangeServerTime2Data(0));
        Assert.Equal("2023-11-15", CTimeEventMgr.ChangeServerTime2DataSimple(1_700_000_000));
    }

    [Fact]
    public void A_paused_event_keeps_its_time_while_the_clock_goes_on_from_the_servers()
    {
        var calledAt = 0L;
        var id = _events.RegisterEvent(2, 0, 0, 1, _ => calledAt = _events.GetServerTickCountTime(), null);
        _events.Update(0, 1);
        _events.SetServerTime(50_000, 0);
        _events.PauseEvent(id, true);
        _events.Update(0, 5);
        _events.PauseEvent(id, false);
        _events.Update(0, 1);
        Assert.Equal(55_000, calledAt);
    }

    [Fact]
    public void The_device_clock_counts_seconds_from_1970_and_ticks_from_the_year_1()
    {
        var before = DateTime.UtcNow.AddSeconds(-1);
        DateTime[] readings = [DateTime.UnixEpoch.AddSeconds(CTimeEventMgr.GetCurTime()),
            DateTime.MinValue.AddMilliseconds(CTimeEventMgr.getNowTick())];
        Assert.All(readings, reading => Assert.InRange(reading, before, DateTime.UtcNow.AddSeconds(1)));
    }
}
