/*
 * Pins down the exact calling order of the two event buses, including what happens when listeners
 * change during a dispatch. Each listener appends its letter and the payload to _heard, so one
 * string records who was called, when and with what.
 */
using Testing;
using Xunit;
using ZorvGame;
using static ZorvGame.FG_GameEvent;

namespace Client.Tests.Fight.Core;

public sealed class EventBusTests : Headless
{
    readonly FG_EventSystemMgr _bus = FG_EventSystemMgr.Instance;
    string _heard = "";

    [Fact]
    public void A_listener_that_removes_itself_makes_the_bus_skip_the_last_one()
    {
        // B is added twice but held once, giving a, b, c. When a removes itself, c moves into its
        // place, which has already been visited, so the first round misses c and the second runs c
        // before b.
        foreach (var listener in new FGEventDelegate[] { Once, B, B, C }) _bus.AddListener(GameOver, listener);
        _bus.DispatchEvent(GameOver, 1);
        _bus.DispatchEvent(GameOver, 2);
        Assert.Equal("a1 b1 c2 b2 ", _heard);

        void Once(object? payload)
        {
            _heard += $"a{payload} ";
            _bus.RemoveListener(GameOver, Once);
        }
    }

    [Fact]
    public void Each_map_has_listeners_of_its_own()
    {
        _bus.AddListener(GameOver, B);
        _bus.AddListener(GameOver, C, 7);
        _bus.DispatchEvent(GameOver, 1);
        _bus.DispatchEvent(GameOver, 2, 7);
        // Nobody listens on map 8, so payload 3 is lost.
        _bus.DispatchEvent(GameOver, 3, 8);
        // Reset without a number clears only the listeners added without one: 4 is not heard, but
        // map 7 still hears 5.
        _bus.Reset();
        _bus.DispatchEvent(GameOver, 4);
        _bus.DispatchEvent(GameOver, 5, 7);
        _bus.Reset(7);
        _bus.DispatchEvent(GameOver, 6, 7);
        Assert.Equal("b1 c2 c5 ", _heard);
    }

    [Fact]
    public void The_older_bus_holds_a_listener_twice_and_removes_both()
    {
        foreach (var listener in new Module_Event_System.event_delegate[] { B, C, B }) Module_Event_System.addEventListener(1, listener);
        Module_Event_System.dispatchEvent(1, 1);
        Module_Event_System.removeEventListener(1, B);
        Module_Event_System.dispatchEvent(1, 2);
        Assert.Equal("b1 c1 b1 c2 ", _heard);
    }

    void B(object? payload) => _heard += $"b{payload} ";

    void C(object? payload) => _heard += $"c{payload} ";
}
