using Testing;

namespace Engine.Lua.Tests;

/// <summary>A test with a script environment that knows the test classes.</summary>
public abstract class Scripted : Headless
{
    protected Scripted() => TestClasses.AddTo(Env);

    protected LuaEnv Env { get; } = new();

    protected object?[] Run(string text) => Env.Run(text, "test.lua");

    /// <summary>Evaluates the expression and returns Lua's tostring of it.</summary>
    protected string? Eval(string expression) => (string?)Run($"return tostring({expression})")[0];

    public override void Dispose()
    {
        Env.Dispose();
        base.Dispose();
    }
}
