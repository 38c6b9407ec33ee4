using System.Numerics;
using Benchmarks.Measuring;
using Engine.Lua;

namespace Benchmarks.Core;

/// <summary>
/// Calls between Lua and C#, against hand-written glue for the bare library and against a reflection-based binding. Also the slowest
/// frames while Lua's garbage collector has a large heap.
/// </summary>
[LuaClasses(typeof(Numbers), typeof(Hero), typeof(Action), typeof(Action<double, double>))]
static partial class LuaBenchmark
{
    const int Calls = 200_000;

    public static void Run()
    {
        using var env = new LuaEnv();
        AddTo(env);
        var hero = new Hero();
        env.Globals.Set("hero", hero);
        env.Run("Add = LuaBenchmark.Numbers.Add", "benchmark");

        using var bare = new KeraLua.Lua();
        bare.Register("Add", BareAdd);

        using var reflecting = new NLua.Lua();
        reflecting.RegisterFunction("Add", typeof(Numbers).GetMethod("Add"));
        reflecting["hero"] = hero;

        var call = Bare("Add(i, 2)");
        Ratio.Print("Lua calls C# with two numbers, against the bare library", Ours("Add(i, 2)"), call);
        Ratio.Print("Lua reads a property, against that call", Ours("local x = hero.Level"), call);
        Ratio.Print("Lua calls a method, against that call", Ours("hero:Add(i)"), call);
        Ratio.Print("Lua reads an object that it knows, against that call", Ours("local x = hero.Friend"), call);
        Ratio.Print("Lua reads and sets a vector, against two of those calls", Ours("hero.Place = hero.Place"),
            Bare("Add(i, 2); Add(i, 2)"));

        Ratio.Print("The call, against NLua", Ours("Add(i, 2)"), Reflecting("Add(i, 2)"));
        Ratio.Print("The property, against NLua", Ours("local x = hero.Level"), Reflecting("local x = hero.Level"));
        Ratio.Print("The method, against NLua", Ours("hero:Add(i)"), Reflecting("hero:Add(i)"));

        env.Run("function step(a, b) end", "benchmark");
        bare.DoString("function step(a, b) end");
        var step = env.Globals.Get<LuaFunction>("step")!.As<Action<double, double>>();
        Ratio.Print("C# calls Lua with two numbers, against the bare library", () =>
        {
            for (var i = 0; i < Calls; i++) step(i, 2);
        }, () =>
        {
            for (var i = 0; i < Calls; i++)
            {
                bare.GetGlobal("step");
                bare.PushNumber(i);
                bare.PushNumber(2);
                bare.PCall(2, 0, 0);
            }
        });

        FrameTime.Print("Slowest frames (99.9th percentile) with 200,000 live tables, against the collector left alone",
            Frames(stepped: true), Frames(stepped: false));

        Action Ours(string body) => env.Run($"return function() {Loop(body)} end", "benchmark")[0] is LuaFunction loop
            ? loop.As<Action>()
            : throw new InvalidOperationException();

        Action Bare(string body)
        {
            bare.DoString($"return function() {Loop(body)} end");
            var loop = bare.Ref(KeraLua.LuaRegistry.Index);
            return () =>
            {
                bare.RawGetInteger(KeraLua.LuaRegistry.Index, loop);
                bare.PCall(0, 0, 0);
            };
        }

        Action Reflecting(string body)
        {
            var loop = (NLua.LuaFunction)reflecting.DoString($"return function() {Loop(body)} end")[0];
            return () => loop.Call();
        }
    }

    static string Loop(string body) => $"local Add, hero = Add, hero; for i = 1, {Calls} do {body} end";

    static int BareAdd(nint state)
    {
        var lua = KeraLua.Lua.FromIntPtr(state);
        lua.PushNumber(lua.ToNumber(1) + lua.ToNumber(2));
        return 1;
    }

    /// <summary>The 99.9th percentile of the frames' CPU time, in milliseconds.</summary>
    static double Frames(bool stepped)
    {
        using var env = new LuaEnv();
        AddTo(env);
        env.Run("""
            local groups = {}
            for g = 1, 200 do
                groups[g] = {}
                for i = 1, 500 do groups[g][i] = { id = i, place = { i, i } } end
            end
            local n = 0
            function frame()
                local garbage = {}
                for i = 1, 1500 do garbage[i] = { i, x = i } end
                n = n + 1
                for i = 1, 50 do groups[n % 200 + 1][i] = { id = n, name = "new" .. n } end
            end
            """, "benchmark");
        var frame = env.Globals.Get<LuaFunction>("frame")!.As<Action>();
        var times = new double[5000];                   // dozens of collector cycles
        for (var i = 0; i < times.Length; i++)
        {
            var start = ThreadTime.Milliseconds;
            frame();
            if (stepped) env.Collector.Step();
            times[i] = ThreadTime.Milliseconds - start;
        }
        Array.Sort(times);
        return times[times.Length * 999 / 1000];
    }

    public static class Numbers
    {
        public static double Add(double a, double b) => a + b;
    }

    public sealed class Hero
    {
        public int Level { get; set; } = 3;
        public Hero Friend => this;
        public Vector3 Place { get; set; }
        public double Add(double x) => x + Level;
    }
}
