namespace Engine.Lua;

/// <summary>A script's table.</summary>
public sealed class LuaTable : LuaReference
{
    internal LuaTable(LuaEnv env, int number, nint address) : base(env, number, address) { }

    /// <summary>The value as a script would read it, inherited ones included; the type's default where there is none.</summary>
    public T? Get<T>(object key)
    {
        if (!CanBeUsed()) return default;
        using var call = new LuaCall(Env, Env.Cage.Get);
        call.Push(this);
        call.Push(key);
        call.Run(1);
        return call.IsNil(1) ? default : call.Get<T>(1);
    }

    /// <summary>Null removes the key.</summary>
    public void Set<T>(object key, T value)
    {
        if (!CanBeUsed()) return;
        using var call = new LuaCall(Env, Env.Cage.Set);
        call.Push(this);
        call.Push(key);
        call.Push(value);
        call.Run(0);
    }

    /// <summary>How many values it has from 1 on without a gap.</summary>
    public int Length
    {
        get
        {
            if (!CanBeUsed()) return 0;
            using var call = new LuaCall(Env, Env.Cage.Measure);
            call.Push(this);
            call.Run(2);
            return call.Get<int>(2);
        }
    }

    /// <summary>A copy of the values from 1 on.</summary>
    public List<T> ToList<T>()
    {
        if (!CanBeUsed()) return [];
        using var call = new LuaCall(Env, Env.Cage.Measure);
        call.Push(this);
        call.Run(2);
        var count = call.Get<int>(2);
        var list = new List<T>(count);
        for (var i = 1; i <= count; i++) list.Add(call.GetItem<T>(1, i));
        return list;
    }

    /// <summary>A copy of what it holds, in no order.</summary>
    public List<KeyValuePair<TKey, TValue>> ToPairs<TKey, TValue>()
    {
        var pairs = new List<KeyValuePair<TKey, TValue>>();
        if (!CanBeUsed()) return pairs;
        using var call = new LuaCall(Env, Env.Cage.Flatten);
        call.Push(this);
        call.Run(2);
        for (var i = 1; i <= call.Get<int>(2); i += 2) pairs.Add(new(call.GetItem<TKey>(1, i), call.GetItem<TValue>(1, i + 1)));
        return pairs;
    }
}
