using Engine.Frames;
using Engine.Objects;
using Xunit;

namespace Client.Tests.Script;

public sealed class WaitTests : Scripted
{
    /// <summary>Runs frames of 0.1 s and returns the waits that have ended. Waits are checked every fifth frame.</summary>
    static string TellsAfter(double seconds)
    {
        for (var end = Clock.RealTime + seconds; Clock.RealTime < end - 0.01;) Frame(0.1);
        return Eval("table.concat(told, ' ')")!;
    }

    [Fact]
    public void Waits_run_in_real_time_and_their_numbers_are_used_again()
    {
        Start("""
            told = {}
            function CheckCoroutine(i)
                told[#told + 1] = i
                if again then told[#told + 1] = "new" .. LuaWaitSeconds.AddWaitSeconds(again); again = nil end
            end
            """);
        Clock.Scale = 0;
        for (var i = 0; i < 10; i++) Frame(1);
        Assert.Equal("0 1 2",
            Eval(
                "(function() LuaWaitSeconds.Init(LuaManager.GameLua); local w = LuaWaitSeconds.AddWaitSeconds; "
                    + "return w(2) .. ' ' .. w(1) .. ' ' .. w(3) end)()"));
        Assert.Equal("", TellsAfter(1));                // at 11.0, a one-second wait from 10.0 has not ended yet
        Assert.Equal("1", TellsAfter(0.5));
        Assert.Equal("1", Eval("LuaWaitSeconds.AddWaitSeconds(100)"));
        Run("LuaWaitSeconds.RemoveWait(0); LuaWaitSeconds.RemoveWait(99); again = 0.2");
        Assert.Equal("1 2 new0 0", TellsAfter(3));
    }

    sealed class SlowStep : Behaviour
    {
        protected override void LateStep() => Clock.Advance(0.001);
    }

    /// <summary>-1 must behave like 0, although it is also the marker of a free slot.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-1)]
    public void No_time_is_over_at_the_end_of_the_frame(int interval)
    {
        Start("function CheckCoroutine(i) told = i end").SceneObject.Add<SlowStep>();
        Run("LuaWaitSeconds.Init(LuaManager.GameLua)");
        Frame();
        Run($"LuaWaitSeconds.AddWaitSeconds({interval})");
        Frame();
        Assert.Equal("0", Eval("told"));
    }
}
