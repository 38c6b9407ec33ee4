using System.Collections;
using System.Diagnostics;
using Client.Script;
using Engine;
using Engine.Content;
using Engine.Lua;
using Engine.Objects;
using Engine.Routines;

namespace Samples;

/// <summary>
/// Runs lua.lua, which finds this component as `show`. Then it throws the environment away and builds a new one,
/// again and again: memory must level off.
/// </summary>
sealed class LuaShow : Behaviour
{
    const int Rounds = 20;

    LuaEnv? _env;

    [Setting] public NewsText News { get; set; } = null!;

    protected override void FirstStep()
    {
        _env = Open();
        _env.Globals.Get<Action>("Play")!();
    }

    LuaEnv Open()
    {
        var env = new LuaEnv();
        Classes.AddAll(env);
        ShowClasses.AddTo(env);
        env.Globals.Set("show", this);
        env.Run(BuiltIn.Load<TextAsset>("lua")!.Bytes, "lua.lua");
        return env;
    }

    protected override void LateStep() => _env?.Collector.Step();

    protected override void OnDestroy() => _env?.Dispose();

    // ---- what the script calls

    public void Tell(string text) => News.Tell(text);

    public void After(double seconds, Action then) => StartRoutine(CallLater(seconds, then));

    static IEnumerator CallLater(double seconds, Action then)
    {
        yield return Wait.Seconds(seconds);
        then();
    }

    public List<int> Numbers { get; } = [5, 3, 9, 1, 7];

    public void Call(Action f) => f();

    public void Fail(string text) => throw new InvalidOperationException(text);

    /// <summary>The script fails at the end of this road, three calls deep; returns what reaches C#.</summary>
    public string Catch(Action f)
    {
        try
        {
            f();
            return "nothing";
        }
        catch (LuaException e)
        {
            return e.Message;
        }
    }

    public SceneObject MakeDestroyed()
    {
        var destroyed = new SceneObject("destroyed");
        destroyed.DestroyNow();
        return destroyed;
    }

    public void RenewEnvironments() => StartRoutine(Renew());

    IEnumerator Renew()
    {
        var sizes = new List<long>();
        for (var round = 1; round <= Rounds; round++)
        {
            yield return null;                          // the script that asked for this has returned
            _env!.Dispose();
            _env = Open();
            _env.Globals.Get<Action>("Work")!();
            GC.Collect();
            GC.WaitForPendingFinalizers();
            GC.Collect();
            using var process = Process.GetCurrentProcess();
            sizes.Add(process.WorkingSet64 >> 20);
            Tell($"Environment {round}: Lua {_env.Collector.Memory / 1024:0.0} MB, process {sizes[^1]} MB, {_env.ObjectCount} C# objects");
        }
        var grows = sizes[^1] > sizes[Rounds / 2] + 10;
        if (grows)
            Log.Error("lua",
                $"The process still grows: {sizes[Rounds / 2]} MB after {Rounds / 2} environments, {sizes[^1]} MB after {Rounds}");
        Sample.End(hasFailed: grows);
    }
}
