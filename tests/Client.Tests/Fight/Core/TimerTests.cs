using Engine.Frames;
using Engine.Tweens;
using Testing;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Core;

public sealed class TimerTests : Headless
{
    readonly CFrameTimeMgr _timers = new();
    string _told = "";

    [Fact]
    public void Timers_due_together_fire_in_slot_order_and_a_new_one_takes_a_freed_slot()
    {
        var a = Tell(100, "a");
        Tell(128, "b");
        var c = 0;
        _timers.RegisterEvent(100, () => _timers.UnRegisterEvent(c));
        c = Tell(100, "c");
        _timers.UnRegisterEvent(a);
        _timers.RegisterEvent(65, () => _told += "d" + Tell(0, "e"));
        Assert.Equal("|d6b|e|", Steps(3));
    }

    [Fact]
    public void A_paused_timer_keeps_its_time()
    {
        var id = Tell(128, "a");
        Steps(1);
        Assert.True(_timers.PauseEvent(id));
        Steps(2);
        Assert.True(_timers.ResumeEvent(id));
        Assert.Equal("|||a|", Steps(1));
        Assert.False(_timers.PauseEvent(id));
    }

    [Fact]
    public void A_callback_that_throws_fires_once_and_holds_up_no_other()
    {
        Expect("The callback of timer 1 of CFrameTimeMgr failed");
        _timers.RegisterEvent(0, () => throw new InvalidOperationException());
        Tell(0, "b");
        Assert.Equal("b||", Steps(2));
    }

    [Fact]
    public void A_callback_that_clears_ends_the_step_and_its_new_timers_survive()
    {
        _timers.RegisterEvent(0, () =>
        {
            _timers.ClearAllEvents();
            Assert.Equal((1, 2), (Tell(0, "x"), Tell(0, "y")));
        });
        Tell(0, "old");
        Assert.Equal("|xy|", Steps(2));
    }

    [Fact]
    public void Game_time_timers_count_scaled_seconds()
    {
        var timers = new CGameTimeMgr();
        timers.RegisterEvent(0.5f, () => _told += "a");
        foreach (var delta in new[] { 0.25f, 0, 0.25f })
        {
            timers.Update(0, delta);
            _told += "|";
        }
        Assert.Equal("||a|", _told);
    }

    [Fact]
    public void The_time_scale_is_tweened_on_unscaled_time_from_the_scale_set_last()
    {
        var manager = new TimeScaleMgr();
        manager.SetTimeScale(0.5f);
        Clock.Scale = 0;
        manager.TweenTimeScale(1.5f, 0.4f, 0.1f, Ease.Linear);
        Frames(3, 0.1);
        Assert.Equal(1, Clock.Scale, 0.001);
        Frames(2, 0.1);
        Assert.Equal(1.5, Clock.Scale);
    }

    int Tell(int milliseconds, string text) => _timers.RegisterEvent(milliseconds, () => _told += text);

    /// <summary>All that was told so far, with a bar after each step.</summary>
    string Steps(int count)
    {
        for (var i = 0; i < count; i++)
        {
            _timers.FixedUpdate();
            _told += "|";
        }
        return _told;
    }
}
