using Engine.Lua.Interop;
using static Engine.Lua.Interop.Native;

namespace Engine.Lua.Modules;

/// <summary>Helpers for the built-in modules that scripts load with `require`.</summary>
static unsafe class Module
{
    /// <summary>
    /// Registers a module in package.preload. `open` builds it on first use; if it is null, an embedded script of that name does.
    /// </summary>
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

    /// <summary>Adds a function to the table on top of the stack.</summary>
    public static void AddFunction(LuaStack s, string name, delegate*<LuaStack, int> function)
    {
        s.Push(name);
        Callbacks.PushFunction(s.State, function, name);
        lua_rawset(s.State, -3);
    }

    /// <summary>Pushes the registry table of this name, creating it on first use. Modules use such tables as marker metatables.</summary>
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

    /// <summary>Returns nil and a reason to the script. For bad external input, which is not the script's fault.</summary>
    public static int Refuse(LuaStack s, string reason)
    {
        lua_settop(s.State, 0);
        lua_pushnil(s.State);
        s.Push(reason);
        return 2;
    }
}
