namespace Engine.Lua;

/// <summary>
/// A Lua value that C# references: a function, a table or (as this base class) a coroutine. The same value always gives the same
/// reference-counted object. It is released when every holder has disposed of it, or when it is garbage collected.
/// </summary>
public class LuaReference : IDisposable
{
    int _holders = 1;
    bool _reported;

    internal LuaReference(LuaEnv env, int number, nint address)
    {
        Env = env;
        Number = number;
        Address = address;
    }

    ~LuaReference()
    {
        if (Number != 0) Env.Held.ReleaseLater(this);
    }

    internal LuaEnv Env { get; private set; }

    /// <summary>The registry reference. 0 once it is released or its environment is closed.</summary>
    internal int Number { get; set; }

    /// <summary>The value's address in Lua, which identifies it while it is alive.</summary>
    internal nint Address { get; }

    /// <summary>The source location, such as "ui/main.lua:12". It is set when the environment is retired or closed.</summary>
    internal string? Place { get; set; }

    /// <summary>False once the value is released, or its environment is retired or closed.</summary>
    public bool IsAlive => Number != 0 && !Env.IsRetired;

    /// <summary>Detaches from a closed environment, so that a leftover reference doesn't keep the environment in memory.</summary>
    internal void Forget()
    {
        Number = 0;
        Env = null!;
    }

    internal void AddHolder() => _holders++;

    public void Dispose()
    {
        if (Number == 0 || --_holders > 0) return;
        if (Env.IsOnItsThread) Env.Held.Release(this);
        else Env.Held.ReleaseLater(this);
        GC.SuppressFinalize(this);
    }

    /// <summary>Returns IsAlive, and logs a warning the first time that it is false. Callers then do nothing.</summary>
    public bool CanBeUsed()
    {
        if (IsAlive) return true;
        if (!_reported)
            Log.Warning("lua",
                $"{GetType().Name} {Place} was used after its script environment had been closed, or it had been disposed of");
        _reported = true;
        return false;
    }
}
