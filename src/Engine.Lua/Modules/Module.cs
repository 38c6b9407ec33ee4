using static Engine.Lua.Native;

namespace Engine.Lua.Modules;

/// <summary>What modules in C# have in common. Scripts get them by `require`.</summary>
static unsafe class Module
{
    /// <summary>The function makes the module when a script first asks for it. Null: a script beside this file does.</summary>
    public static void Offer(LuaEnv env, string name, delegate*<LuaStack, int> open)
    {
        using var globals = env.Globals;
        using var package = globals.Get<LuaTable>("package")!;
        using var preload = package.Get<LuaTable>("preload")!;
        using var call = new LuaCall(env, env.Cage.Set);
        call.Push(preload);
        call.Push(name);
        if (open != null) Callbacks.PushFunction(env.Running, open, name);
        else Cage.Load(env.Running, Cage.Read(name + ".lua"), name);
        call.Run(0);
    }

    /// <summary>Into the table on top of the stack.</summary>
    public static void AddFunction(LuaStack s, string name, delegate*<LuaStack, int> function)
    {
        s.Push(name);
        Callbacks.PushFunction(s.State, function, name);
        lua_rawset(s.State, -3);
    }

    /// <summary>Pushes the table that one environment keeps under this name for a module: a metatable that marks values.</summary>
    public static void PushKept(LuaStack s, string name)
    {
        var L = s.State;
        s.Push(name);
        if (lua_rawget(L, Registry) == Table) return;
        lua_settop(L, -2);
        lua_createtable(L, 0, 1);
        s.Push(name);
        lua_pushvalue(L, -2);
        lua_rawset(L, Registry);
    }

    /// <summary>Nil and the reason: for input from outside, which a script can't help.</summary>
    public static int Refuse(LuaStack s, string reason)
    {
        lua_settop(s.State, 0);
        lua_pushnil(s.State);
        s.Push(reason);
        return 2;
    }
}
