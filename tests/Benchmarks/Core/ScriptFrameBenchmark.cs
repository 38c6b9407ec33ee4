using Benchmarks.Measuring;
using Client.Script;
using Engine.Lua;
using KeraLua;

namespace Benchmarks.Core;

/// <summary>What each frame costs before a script does anything: the call of "Update" with two numbers.</summary>
static class ScriptFrameBenchmark
{
    const int Times = 100_000;

    public static void Run()
    {
        using var env = new LuaEnv();
        ScriptClasses.AddTo(env);
        env.Run("function Update(delta, unscaled) end", "frame");
        var update = env.Globals.Get<Action<float, float>>("Update")!;      // the same delegate type that the client uses
        using var bare = new Lua();
        bare.DoString("function Update(delta, unscaled) end");
        bare.GetGlobal("Update");
        var number = bare.Ref(LuaRegistry.Index);
        Ratio.Print("the scripts' frame call, against the Lua library alone",
            () =>
            {
                for (var n = 0; n < Times; n++) update(0.016f, 0.016f);
            },
            () =>
            {
                for (var n = 0; n < Times; n++)
                {
                    bare.RawGetInteger(LuaRegistry.Index, number);
                    bare.PushNumber(0.016);
                    bare.PushNumber(0.016);
                    bare.PCall(2, 0, 0);
                }
            });
    }
}
