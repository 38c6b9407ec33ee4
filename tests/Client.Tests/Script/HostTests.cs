using Client.Script;
using Engine.Devices;
using Engine.Frames;
using Xunit;

namespace Client.Tests.Script;

public sealed class HostTests : Scripted
{
    const string Steps = """
        log = {}
        function Update(delta, unscaled) log[#log + 1] = string.format("frame %.3f %.3f", delta, unscaled) end
        function LateUpdate() log[#log + 1] = "late" end
        function FixedUpdate(delta) log[#log + 1] = string.format("fixed %.3f", delta) end
        """;

    const string Main = """
        function Main() log[#log + 1] = "main" end
        function OnApplicationPause(paused) log[#log + 1] = "pause " .. tostring(paused) end
        function UnInitGame() log[#log + 1] = "uninit" end
        function Update() log[#log + 1] = "too late" end
        """;

    static string Told => Eval("table.concat(log, ', ')")!;

    [Fact]
    public void Scripts_run_when_the_host_is_there_and_then_each_frame()
    {
        var host = Start(Steps, Main);
        Assert.Equal("main", Told);
        Clock.Scale = 0.5;
        Clock.FixedDelta = 0.05;
        Frame(0.1);
        ((NoWindow)Engine.Host.Window).Minimised = true;
        Frame(0.1);
        host.UnInit();
        Assert.Equal("main, frame 0.050 0.100, late, pause true, fixed 0.050, frame 0.050 0.100, late, uninit", Told);
        Assert.Null(LuaManager.GetDebugTraceback());

        // A second start calls "Main" again, and finds the frame functions as they are now.
        Run("log = {}");
        host.LoadLuaFiles();
        Frame(0.01);
        Assert.Equal("main, too late, late", Told);
    }

    [Fact]
    public void A_script_that_fails_is_called_again_in_the_next_frame()
    {
        Expect("boom");
        Start("""
            frames = 0
            local function inner() if frames == 1 then error("boom") end end
            function Update() frames = frames + 1; inner() end
            """);
        using (var log = new LogLines())
        {
            Frames(3);
            var failure = Assert.Single(log.Texts, text => text.Contains("boom"));
            Assert.Matches("(?s)LuaManager.Step of 'Game' failed: MockLua:2: boom.*in.*function.*inner.*MockLua:3", failure);
        }
        Assert.Equal("3", Eval("frames"));
    }

    [Fact]
    public void Look_ups_go_to_the_newest_host_and_frames_to_all()
    {
        var first = Start("name, frames = 'first', 0; function Update() frames = frames + 1 end; a = { b = function() end }");
        using (var b = LuaManager.GetLuaFunction("a.b.c")) Assert.NotNull(b);
        var game = LuaManager.GameLua!;
        var second = Start("name, frames = 'second', 0; function Update() frames = frames + 1 end; a = 5", name: "FightGame");
        Frames(2);
        Assert.Equal("second", Eval("name"));
        Assert.Equal("2", Eval("frames"));
        Assert.Equal("2", game.Run("return tostring(frames)", "test")[0]);
        Assert.Null(LuaManager.GetLuaFunction("missing"));
        Assert.Null(LuaManager.GetLuaTable("a"));
        Expect("'a' isn't a table");
        Assert.Null(LuaManager.GetLuaFunction("a.b"));
        Assert.InRange(LuaManager.GetLuaMem(), 1, 10_000);
        second.DestroyNow();
        Assert.Null(LuaManager.GameLua);
        Assert.Null(LuaManager.GetLuaTable("a"));
        Assert.Equal(0, LuaManager.GetLuaMem());
        Assert.Same(second, LuaManager.Instance);
    }

    [Fact]
    public void A_game_without_Main_says_so()
    {
        Expect("No script module defines the function 'Main'");
        Start(main: "");
        Assert.Equal("5", Eval("5"));
    }
}
