using Xunit;

namespace Engine.Lua.Tests;

/// <summary>
/// The tests force a .NET garbage collection after each error, because that crashes if a Lua error has skipped C# frames.
/// </summary>
public sealed class ErrorTests : Scripted
{
    const string Prelude = """
        local function deep(n) return n == 0 and Probe.Throw("boom") or Probe.Call(function() return deep(n - 1) end) end
        """;

    [Theory]
    [InlineData("return select(2, pcall(Probe.Throw, 'boom'))", "System.InvalidOperationException: boom",
        "at Engine.Lua.Tests.Probe.Throw")]
    [InlineData("return select(2, pcall(deep, 3))", "test.lua:1: System.InvalidOperationException: boom", "at Engine.Lua.Tests.Probe.Throw",
        "in function <test.lua:1>", "at Engine.Lua.Tests.Probe.Call")]
    [InlineData("return select(2, coroutine.resume(coroutine.create(function() Probe.Throw('boom') end)))",
        "test.lua:2: System.Inv", "boom")]
    [InlineData("return select(2, pcall(coroutine.wrap(function() deep(2) end)))", "boom")]
    [InlineData("local t = setmetatable({}, { __index = function() Probe.Throw('boom') end }); "
        + "return select(2, pcall(function() return t.x end))",
        "boom")]
    [InlineData("local t = setmetatable({}, { __index = Probe.Throw }); return select(2, pcall(function() return t.x end))",
        "string expected, got table")]
    [InlineData("local l = Probe.List({ 'b', 'a' }); return select(2, pcall(function() l:Sort(function() error('boom') end) end))", "boom")]
    [InlineData("return select(2, pcall(table.sort, { 3, 1, 2 }, function() Probe.Throw('boom') end))", "boom")]
    [InlineData("return select(2, pcall(string.gsub, 'abc', '.', function() Probe.Throw('boom') end))", "boom")]
    [InlineData("return select(2, coroutine.resume(coroutine.create(function() Probe.Call(coroutine.yield) end)))",
        "attempt to yield across a C-call boundary")]
    [InlineData("return select(2, pcall(error, { code = 5 }))", "table: ")]
    [InlineData("local function f() return 1 + f() end; return select(2, pcall(f))", "stack overflow")]
    [InlineData("local function f() return Probe.Call(f) end; return select(2, pcall(f))", "stack overflow")]
    [InlineData("local function f() return coroutine.wrap(function() return Probe.Call(f) end)() end; return select(2, pcall(f))",
        "stack overflow")]
    [InlineData("local function f() return Probe.Call(coroutine.wrap(f)) end; return select(2, pcall(f))", "stack overflow")]
    public void Scripts_catch_every_error(string script, params string[] expected)
    {
        for (var round = 0; round < 3; round++)
        {
            var message =
                Run($"{Prelude}\nlocal function run() {script} end\nlocal message = run(); Probe.Collect(); return tostring(message)")[0]
                    as string;
            foreach (var part in expected) Assert.Contains(part, message);
        }
        Assert.Equal("3", Eval("1 + 2"));
    }

    [Fact]
    public void Errors_reach_C_sharp_with_the_stacks_of_both()
    {
        var e = Assert.Throws<LuaException>(() => Run("""
            local function inner() local x = nil; return x.y end
            function outer() Probe.Call(inner) end
            outer()
            """));
        Assert.Matches(
            "(?s)^test.lua:1: attempt to index a nil value .*in function <test.lua:1>.*in function 'outer'.*at Engine.Lua.Tests.Probe.Call",
            e.Message);
        Assert.Contains("test.lua:1: unexpected symbol near", Assert.Throws<LuaException>(() => Run("if if")).Message);
    }

    /// <summary>Each environment has its own Lua stack, but all share the thread's native stack.</summary>
    [Fact]
    public void Environments_in_each_other_end_before_the_stack_does()
    {
        static void Nest()
        {
            using var env = new LuaEnv();
            TestClasses.AddTo(env);
            env.Globals.Set("nest", (Action)Nest);
            env.Run("nest()", "nest.lua");
        }
        Assert.Contains("stack overflow", Assert.Throws<LuaException>(Nest).Message);
    }

    [Fact]
    public void Many_errors_leave_nothing_behind()
    {
        Run("""
            for i = 1, 5000 do
                pcall(Probe.Throw, "boom")
                pcall(Probe.Call, function() Probe.Throw("boom") end)
            end
            """);
        Assert.Equal("3", Eval("1 + 2"));
    }

    [Fact]
    public void An_error_in_a_finaliser_reaches_the_log()
    {
        Expect("boom");
        Run("setmetatable({}, { __gc = function() error('boom') end }); collectgarbage()");
    }

    [Fact]
    public void Other_threads_are_refused()
    {
        var function = Env.Globals.Get<LuaFunction>("print")!;
        Exception? thrown = null;
        var thread = new Thread(() => thrown = Record.Exception(() => function.Call("x")));
        thread.Start();
        thread.Join();
        Assert.IsType<InvalidOperationException>(thrown);
    }
}
