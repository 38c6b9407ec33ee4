using Testing;

namespace Engine.Lua.Tests;

/// A test with a script environment that knows the test classes.
public abstract class Scripted : Headless
{
    protected Scripted() => TestClasses.AddTo(Env);

    protected LuaEnv Env { get; } = new();

    protected object?[] Run(string text) => Env.Run(text, "test.lua");

    /// What Lua itself makes of the expression.
    protected string? Eval(string expression) => (string?)Run($"return tostring({expression})")[0];

    public override void Dispose()
    {
        Env.Dispose();
        base.Dispose();
    }
}
