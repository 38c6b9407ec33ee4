namespace Engine.Lua;

/// <summary>A script's table.</summary>
public sealed class LuaTable : LuaReference
{
    internal LuaTable(LuaEnv env, int number, nint address) : base(env, number, address) { }

    /// <summary>Reads a value as a script would, honouring __index. Returns the type's default for nil.</summary>
    public T? Get<T>(object key)
    {
        if (!CanBeUsed()) return default;
        using var call = new LuaCall(Env, Env.Cage.Get);
        call.Push(this);
        call.Push(key);
        call.Run(1);
        return call.IsNil(1) ? default : call.Get<T>(1);
    }

    /// <summary>Sets a value. Null removes the key.</summary>
    public void Set<T>(object key, T value)
    {
        if (!CanBeUsed()) return;
        using var call = new LuaCall(Env, Env.Cage.Set);
        call.Push(this);
        call.Push(key);
        call.Push(value);
        call.Run(0);
    }

    /// <summary>The length of the table's sequence, from index 1.</summary>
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

    /// <summary>Copies the table's sequence, from index 1, into a list.</summary>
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

    /// <summary>Copies all keys and values, in no particular order.</summary>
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
