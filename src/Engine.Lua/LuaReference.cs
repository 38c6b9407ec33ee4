namespace Engine.Lua;

/// <summary>
/// A Lua value that C# holds: a function, a table or, of this class itself, a coroutine. The same value is the same object,
/// which lives until each of those who were given it has disposed of it, or nobody refers to it any more.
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

    /// <summary>In Lua's registry; 0 once it is released or its environment closed.</summary>
    internal int Number { get; set; }

    /// <summary>Where Lua keeps the value; tells equal values while they live.</summary>
    internal nint Address { get; }

    /// <summary>Where it stands in the scripts, "ui/main.lua:12"; known once its environment is closed.</summary>
    internal string? Place { get; set; }

    public bool IsAlive => Number != 0;

    /// <summary>The environment is closed: whoever keeps this on must not keep all of that.</summary>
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

    /// <summary>False for a value that is gone, which then does nothing; the log hears of it once.</summary>
    public bool CanBeUsed()
    {
        if (Number != 0) return true;
        if (!_reported) Log.Warning("lua", $"{GetType().Name} {Place} was used after its script environment had been closed, or it had been disposed of");
        _reported = true;
        return false;
    }
}
