using System.Diagnostics;
using static Engine.Lua.Interop.Native;

namespace Engine.Lua;

/// <summary>One protected call of a Lua function: push the arguments, run it, read the results, dispose of it.</summary>
[StackTraceHidden]
public readonly unsafe ref struct LuaCall
{
    const int Slots = 40;                           // stack slots reserved for arguments and results

    readonly LuaEnv _env;
    readonly LuaStack _stack;
    readonly int _bottom;

    public LuaCall(LuaFunction function) : this(function.Env, function.Number) { }

    /// <summary>Prepares a call of the function with this registry reference.</summary>
    internal LuaCall(LuaEnv env, int function) : this(env) => lua_rawgeti(_stack.State, Registry, function);

    /// <summary>Prepares a call of source text. The text is compiled here, so its buffer can be reused afterwards.</summary>
    internal LuaCall(LuaEnv env, ReadOnlySpan<byte> text, string name) : this(env)
    {
        if (Cage.Load(_stack.State, text, name)) return;
        var message = _stack.GetText(_stack.Count);
        Dispose();
        throw new LuaException(message ?? name);
    }

    LuaCall(LuaEnv env)
    {
        _env = env;
        _stack = env.EnterCall();
        var L = _stack.State;
        _bottom = lua_gettop(L);
        if (lua_checkstack(L, Slots) == 0)
        {
            env.LeaveCall();
            throw new LuaException("Lua's stack is full");
        }
        lua_rawgeti(L, Registry, env.Cage.Handler);
    }

    /// <summary>Reserves stack space for an unusually long argument list.</summary>
    internal void Reserve(int arguments) => _stack.Reserve(arguments + Slots);

    public void Push<T>(T value) => _stack.Push(value);

    /// <summary>Runs the call. A script error is thrown as a LuaException.</summary>
    public void Run(int results)
    {
        var L = _stack.State;
        if (lua_pcallk(L, lua_gettop(L) - _bottom - 2, results, _bottom + 1, 0, 0) != 0)
            throw new LuaException(_stack.GetText(-1) ?? "error");
        if (results == MultipleResults) Reserve(0);
    }

    internal object?[] RunForAll()
    {
        Run(MultipleResults);
        if (Results == 0) return [];
        var results = new object?[Results];
        for (var i = 0; i < results.Length; i++) results[i] = Get<object?>(i + 1);
        return results;
    }

    public int Results => _stack.Count - _bottom - 1;

    public bool Is<T>(int result) => _stack.Is<T>(_bottom + 1 + result);

    public bool IsNil(int result) => _stack.IsNil(_bottom + 1 + result);

    public T Get<T>(int result)
    {
        try
        {
            return _stack.Get<T>(_bottom + 1 + result);
        }
        catch (LuaArgumentException e)
        {
            throw new LuaException($"Result {result} of a script function: {e.Message}");
        }
    }

    public T? GetOrNull<T>(int result) where T : struct => IsNil(result) ? null : Get<T>(result);

    /// <summary>Reads element n of a result that is a table.</summary>
    internal T GetItem<T>(int result, int n)
    {
        lua_rawgeti(_stack.State, _bottom + 1 + result, n);
        try
        {
            return _stack.Get<T>(_stack.Count);
        }
        catch (LuaArgumentException e)
        {
            throw new LuaException($"item {n}: {e.Message}");
        }
        finally
        {
            lua_settop(_stack.State, -2);
        }
    }

    public void Dispose()
    {
        lua_settop(_stack.State, _bottom);
        _env.LeaveCall();
    }
}
