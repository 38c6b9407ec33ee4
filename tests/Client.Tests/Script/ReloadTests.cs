/*
 * Checks the lifetime of Lua environments across reloads: when an old one closes, how much memory
 * stays in use, and what happens to functions that C# still holds. Reload carries out the steps
 * directly on a host, and each test then starts the next host itself. An old environment stays
 * open until LuaManager.ReleaseCachedLuaEnv is called, so the tests place that call after the new
 * start and compare IsOpen around it.
 */
using Client.App;
using Client.Script;
using Client.UI.Kit;
using Engine;
using Xunit;

namespace Client.Tests.Script;

public sealed class ReloadTests : Scripted
{
    /// <summary>
    /// Each environment holds a string of 5 MB, captured by a function that a C# field refers to.
    /// An environment that leaks is therefore large enough to show up in the process's memory.
    /// </summary>
    const string Game = """
        local big = string.rep("x", 5000000)
        ZVUtil.onRecordView = function() old = big end
        calls = 0
        function Update() calls = calls + 1 end
        """;

    /// <summary>Performs a reload's steps: the old environment outlives its host until the new one has loaded.</summary>
    static void Reload(LuaManager host)
    {
        ModelReload.LuaReferenceRelease();
        host.UnInit();
        Frame();
        host.LuaDispose();
        host.SceneObject.DestroyNow();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Memory_levels_off_over_many_reloads(bool dispose)
    {
        LuaManager.LuaNeedDispose = dispose;
        var closed = 0;
        var memory = new List<long>();
        Start(Game);
        for (var run = 0; run < 20; run++)
        {
            var old = LuaManager.GameLua!;
            Reload(LuaManager.Instance!);
            Start(Game);
            Frame();
            // One frame has run since the start, so a fresh environment has counted one call. A
            // higher number would mean that state was carried over.
            Assert.Equal("1", Eval("calls"));
            LuaManager.ReleaseCachedLuaEnv();
            if (!old.IsOpen) closed++;
            memory.Add(Environment.WorkingSet);
        }
        // The figure is in KB: the string alone takes 5,000,000 / 1024, about 4,883. A second copy
        // in the same environment would exceed the upper bound.
        Assert.InRange(LuaManager.GetLuaMem(), 4_900, 6_000);
        // The first six runs may still grow while the process warms up. If each of the 14 after
        // them leaked its string, that would add 70 MB, well over the 30 MB allowed.
        Assert.True(memory[^1] < memory[5] + 30_000_000, $"It grows: {string.Join(" ", memory.Select(m => m >> 20))} MB");
        Assert.Equal(dispose ? 20 : 0, closed);
    }

    [Fact]
    public void An_environment_closes_also_when_the_next_reload_comes_too_early()
    {
        Start();
        var first = LuaManager.GameLua!;
        // Two reloads follow each other without a release between them, so the first environment
        // is still waiting when the second one joins it.
        for (var run = 0; run < 2; run++)
        {
            Reload(LuaManager.Instance!);
            Start();
            Assert.True(first.IsOpen);
        }
        LuaManager.ReleaseCachedLuaEnv();
        Assert.False(first.IsOpen);
        // The release must leave the environment in use working.
        Assert.Equal("5", Eval("5"));
    }

    [Fact]
    public void No_environment_stays_open_for_the_next_client_of_the_process()
    {
        Start();
        var game = LuaManager.GameLua!;
        Start(name: "Battle");
        var battle = LuaManager.GameLua!;
        Restart();
        Assert.Equal((false, false), (game.IsOpen, battle.IsOpen));
    }

    /// <summary>This can happen to a battle's host, when a reload closes the newest environment.</summary>
    [Fact]
    public void A_host_may_outlive_its_environment()
    {
        LuaManager.LuaNeedDispose = true;
        Start("function Update() end");
        // The host is neither shut down nor destroyed, so the frames below update a host whose
        // environment is gone.
        LuaManager.Instance!.LuaDispose();
        LuaManager.ReleaseCachedLuaEnv();
        Frames(2);
        Assert.Equal(0, LuaManager.GetLuaMem());
    }

    [Fact]
    public void Script_functions_that_C_sharp_still_holds_are_told_to_developers()
    {
        LuaManager.LuaNeedDispose = true;
        Const.IS_RELEASE = false;
        Start("ZVUtil.onRecordView = function() end\nInputCamera.onClick = function() end");
        Reload(LuaManager.Instance!);
        Assert.Null(InputCamera.onClick);
        LuaManager.ReleaseCachedLuaEnv();
        var file = Assert.Single(Directory.GetFiles(Folders.Data, "reloadData_*.txt"));
        Assert.Equal("MockLua:1", File.ReadAllText(file));
        using var log = new LogLines();
        // The function's environment is closed by now. Calling it twice must not throw, and must
        // log a single line.
        ZVUtil.RecordView("window", "function");
        ZVUtil.RecordView("window", "function");
        Assert.Contains("MockLua:1 was used after", Assert.Single(log.Texts));
        Const.IS_RELEASE = true;
    }
}
