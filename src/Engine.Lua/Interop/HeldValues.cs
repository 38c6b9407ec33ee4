using System.Collections.Concurrent;
using static Engine.Lua.Interop.Native;

namespace Engine.Lua.Interop;

/// <summary>The Lua values that C# references. They are anchored in Lua's registry until C# releases them.</summary>
sealed unsafe class HeldValues(LuaEnv env)
{
    readonly Dictionary<nint, WeakReference<LuaReference>> _byAddress = [];
    readonly ConcurrentQueue<LuaReference> _released = new();       // filled by .NET's finaliser thread

    /// <summary>Returns the LuaReference for the value at a stack index. The same Lua value always gives the same object.</summary>
    public LuaReference Hold(nint L, int i)
    {
        Release();
        var address = lua_topointer(L, i);
        if (_byAddress.TryGetValue(address, out var known) && known.TryGetTarget(out var held))
        {
            held.AddHolder();
            return held;
        }
        lua_pushvalue(L, i);
        var number = luaL_ref(L, Registry);
        held = lua_type(L, i) switch
        {
            Function => new LuaFunction(env, number, address),
            Table => new LuaTable(env, number, address),
            _ => new LuaReference(env, number, address),
        };
        _byAddress[address] = new WeakReference<LuaReference>(held);
        return held;
    }

    /// <summary>Queues a reference for release on the environment's thread. Thread-safe.</summary>
    public void ReleaseLater(LuaReference held) => _released.Enqueue(held);

    /// <summary>Releases the references queued by ReleaseLater.</summary>
    public void Release()
    {
        while (_released.TryDequeue(out var held)) Release(held);
    }

    public void Release(LuaReference held)
    {
        if (held.Number == 0) return;
        if (env.LogReleases && held is LuaFunction) Log.Info("lua", $"C# let go of {Describe(held)}");
        luaL_unref(env.Running, Registry, held.Number);
        held.Number = 0;
        // Keep the entry if a newer reference to the same value has replaced this one.
        if (_byAddress.TryGetValue(held.Address, out var newest) && (!newest.TryGetTarget(out var other) || other == held))
            _byAddress.Remove(held.Address);
    }

    /// <summary>
    /// Records and returns the source locations of the functions still held, for messages after the environment has closed.
    /// </summary>
    public List<string> NoteFunctions()
    {
        var places = new List<string>();
        foreach (var held in Alive())
        {
            if (held is not LuaFunction) continue;
            held.Place = Describe(held);
            places.Add(held.Place);
        }
        return places;
    }

    /// <summary>Invalidates all references. Called when the environment closes.</summary>
    public void Forget()
    {
        foreach (var held in Alive()) held.Forget();
    }

    List<LuaReference> Alive()
    {
        var alive = new List<LuaReference>();
        foreach (var weak in _byAddress.Values)
            if (weak.TryGetTarget(out var held) && held.Number != 0) alive.Add(held);
        return alive;
    }

    string Describe(LuaReference function)
    {
        using var call = new LuaCall(env, env.Cage.Describe);
        call.Push(function);
        call.Run(1);
        return call.Get<string>(1);
    }
}
