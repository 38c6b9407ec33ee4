using System.Diagnostics;
using System.Runtime.CompilerServices;
using Engine.Objects;
using Xunit;

namespace Engine.Lua.Tests;

public sealed class LifeTests : Scripted
{
    Action<LogLine>? _listener;

    List<string> Listen()
    {
        var lines = new List<string>();
        _listener = line => lines.Add(line.Text);
        Log.Written += _listener;
        return lines;
    }

    public override void Dispose()
    {
        Log.Written -= _listener;
        LuaWatch.Period = 1000;
        base.Dispose();
    }

    [Fact]
    public void A_destroyed_object_is_null_and_its_members_say_so()
    {
        var thing = new SceneObject("door");
        Env.Globals.Set("door", thing);
        Assert.Equal([false, true], Run("return IsNull(door), IsNull(nil)"));
        thing.DestroyNow();
        Assert.Equal([true, true], Run("return IsNull(door), door ~= nil"));
    }

    [Theory]
    [InlineData("run()", "test.lua:1: ")]
    [InlineData("coroutine.wrap(function() coroutine.resume(coroutine.create(run)) end)()", "test.lua:1: ")]
    [InlineData("Probe.Work(1500)", "")]
    public void A_script_without_an_end_is_named_but_not_one_that_waits_for_C_sharp(string script, string place)
    {
        LuaWatch.Period = 20;
        Probe.Counter = 0;
        var told = "";
        _listener = line =>
        {
            told = line.Text;
            Probe.Counter = 1;
        };
        Log.Written += _listener;
        using var env = new LuaEnv();
        TestClasses.AddTo(env);
        env.Run($"function run() while Probe.Counter == 0 do for i = 1, 1000 do end end end\n{script}", "test.lua");
        Assert.Equal(place, told[..place.Length]);
        Assert.Equal(place == "", told == "");
    }

    [Fact]
    public void What_Lua_lets_go_C_sharp_frees()
    {
        var held = Env.ObjectCount;
        Run("local all = {}; for i = 1, 1000 do all[i] = Dog('rex') end; count = #all");
        Assert.True(Env.ObjectCount >= held + 1000);
        Run("collectgarbage()");
        Assert.True(Env.ObjectCount <= held + 1, $"{Env.ObjectCount} objects instead of {held}");
    }

    [Fact]
    public void What_C_sharp_lets_go_Lua_frees_on_the_main_thread()
    {
        var lines = Listen();
        Env.LogReleases = true;
        Run("freed = setmetatable({}, { __mode = 'k' }); function make() local f = function() end; freed[f] = true; return f end");
        TakeAndForget();
        GC.Collect();                               // finalisers run on their own thread
        GC.WaitForPendingFinalizers();
        Env.Tick();
        Assert.Equal("nil", Eval("collectgarbage() == nil or next(freed)"));
        Assert.Contains("C# let go of test.lua:1", lines);

        [MethodImpl(MethodImplOptions.NoInlining)]
        void TakeAndForget()
        {
            for (var i = 0; i < 100; i++) Env.Globals.Get<LuaFunction>("make")!.Call();
        }
    }

    [Fact]
    public void Functions_of_a_closed_environment_do_nothing_and_are_reported()
    {
        Run("\n\nProbe.Callback = function() Probe.Counter = 99 end; kept = function(x) return x end");
        Probe.Counter = 0;
        var kept = Env.Globals.Get<LuaFunction>("kept")!;
        var typed = kept.As<Func<double, double, double>>();
        string? report = null;
        Env.Dispose(text => report = text);
        Assert.Contains("test.lua:3", report);
        Assert.False(LuaFunction.Of(Probe.Callback)!.IsAlive);

        var lines = Listen();
        for (var i = 0; i < 3; i++) Probe.Callback!();
        Assert.Contains("test.lua:3", Assert.Single(lines));
        Assert.Empty(kept.Call(1));
        Assert.Equal(0, typed(1, 2));
        Assert.Equal(0, Probe.Counter);
        Probe.Callback = null;
        GC.Collect();
        GC.WaitForPendingFinalizers();
        Env.Tick();
        Assert.Throws<ObjectDisposedException>(() => Env.Globals);
    }

    [Fact]
    public void Environments_pass_each_other_objects_and_callbacks()
    {
        using var other = new LuaEnv();
        TestClasses.AddTo(other);
        var dog = new Dog("rex");
        Env.Globals.Set("dog", dog);
        other.Globals.Set("dog", Env.Globals.Get<object>("dog"));
        other.Run("dog.name = 'max'; dog.onCall = function(who) return 'other ' .. who.name end; table_of_other = {}", "other.lua");
        Assert.Equal(["max", "other max", "other max"], Run("return dog.name, dog:Call(), dog.onCall(dog)"));
        Env.Globals.Set("foreign", other.Globals.Get<LuaTable>("table_of_other"));
        Assert.Equal([null], Run("return foreign.x"));
    }

    [Fact]
    public void An_environment_closed_or_dropped_at_a_bad_moment_is_closed_later()
    {
        var inner = new LuaEnv();
        TestClasses.AddTo(inner);
        inner.Globals.Set("close", (Action)inner.Dispose);
        inner.Globals.Set("tick", (Action)Env.Tick);
        inner.Run("close(); tick(); after = 1", "inner.lua");
        Assert.True(inner.IsOpen);
        Env.Tick();
        Assert.False(inner.IsOpen);

        var closed = new List<int>();
        Drop(closed);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        Assert.Empty(closed);                       // the finaliser thread must not close it
        Env.Tick();
        Assert.Equal([Environment.CurrentManagedThreadId], closed);

        [MethodImpl(MethodImplOptions.NoInlining)]
        static void Drop(List<int> closed)
        {
            var dropped = new LuaEnv();
            TestClasses.AddTo(dropped);
            dropped.Globals.Set("note", (Action)(() => closed.Add(Environment.CurrentManagedThreadId)));
            dropped.Run("setmetatable({}, { __gc = note })", "dropped.lua");
        }
    }

    [Fact]
    public void Memory_levels_off_over_twenty_environments()
    {
        var script = """
            local all = {}
            for i = 1, 20000 do all[i] = { Vector3(i, i, i), "text " .. i } end
            for i = 1, 1000 do local d = Dog("rex" .. i); d.onCall = function() return d.name end; all[d] = d end
            keep = all
            """;
        var sizes = new List<long>();
        for (var round = 0; round < 20; round++)
        {
            using (var env = new LuaEnv())
            {
                TestClasses.AddTo(env);
                env.Run(script, "round.lua");
                if (round == 0) Assert.True(env.Collector.Memory > 1000);
            }
            GC.Collect();
            GC.WaitForPendingFinalizers();
            GC.Collect();
            using var process = Process.GetCurrentProcess();
            sizes.Add(process.WorkingSet64 >> 20);
        }
        Assert.True(sizes[^1] <= sizes[4] + 10, $"MB after each: {string.Join(' ', sizes)}");
    }

    [Theory]
    [InlineData(1000, false)]
    [InlineData(120, true)]
    public void The_pause_decides_how_much_garbage_starts_a_cycle(int pause, bool collects)
    {
        using var env = new LuaEnv();
        env.Run("keep = string.rep('x', 2^20); garbage = string.rep('y', 2^20)", "keep.lua");
        env.Collector.Pause = pause;
        env.Run("garbage = string.rep('z', 2^20); garbage = nil", "garbage.lua");
        var before = env.Collector.Memory;
        for (var i = 0; i < 200; i++) env.Collector.Step();
        Assert.Equal(collects, env.Collector.Memory < before - 500);
    }
}
