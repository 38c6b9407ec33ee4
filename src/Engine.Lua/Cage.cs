using System.Text;
using Engine.Content;
using Engine.Lua.Interop;
using Engine.Objects;
using static Engine.Lua.Interop.Native;

namespace Engine.Lua;

/// <summary>
/// Sets up an environment's sandbox: opens Lua's libraries, removes their access to the outside, and adds safe
/// replacements. The Lua half is in cage.lua.
/// </summary>
sealed unsafe class Cage
{
    static readonly byte[] s_cage = Read("cage.lua"), s_lua51 = Read("lua51.lua");

    /// <summary>Registry references to the helper functions that cage.lua returns.</summary>
    public readonly int Handler, Raiser, Get, Set, Measure, Flatten, Describe, Publish, Collect;

    public Cage(nint L)
    {
        foreach (var name in (string[])["_G", "coroutine", "debug", "math", "os", "package", "string", "table", "utf8"])
        {
            fixed (byte* bytes = Encoding.UTF8.GetBytes(name + '\0'))
                luaL_requiref(L, bytes, Opener(name == "_G" ? "luaopen_base" : "luaopen_" + name), 1);
        }
        lua_settop(L, 0);

        Start(L, s_cage, "cage.lua");
        Callbacks.PushFunction(L, &Print, "print");
        Callbacks.PushFunction(L, &Compile, "load");
        Callbacks.PushFunction(L, &FindModule, "require");
        Callbacks.PushFunction(L, &IsNull, "IsNull");
        Callbacks.PushFunction(L, &Watch, "watch");
        Callbacks.PushFunction(L, &Forget, "forget");
        Finish(L, 6, 1);
        Handler = Take(L, "handler");
        Get = Take(L, "get");
        Set = Take(L, "set");
        Measure = Take(L, "measure");
        Flatten = Take(L, "flatten");
        Describe = Take(L, "describe");
        Publish = Take(L, "publish");
        Collect = Take(L, "collect");
        Raiser = Take(L, "raiser");
        lua_settop(L, 0);

        Start(L, s_lua51, "lua51.lua");
        Finish(L, 0, 0);
    }

    /// <summary>Reads a script that is embedded in this assembly.</summary>
    public static byte[] Read(string name)
    {
        using var stream = typeof(Cage).Assembly.GetManifestResourceStream(name)!;
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }

    static void Start(nint L, byte[] text, string name)
    {
        if (!Load(L, text, name)) throw new LuaException(new LuaStack(L).GetText(-1)!);
    }

    static void Finish(nint L, int arguments, int results)
    {
        if (lua_pcallk(L, arguments, results, 0, 0, 0) != 0) throw new LuaException(new LuaStack(L).GetText(-1)!);
    }

    static int Take(nint L, string name)
    {
        new LuaStack(L).PushText(name);
        lua_rawget(L, 1);
        return luaL_ref(L, Registry);
    }

    // ---- compiling: the only place where source text becomes a function

    /// <summary>Compiles the text, and pushes the function or the error message. Stack traces show the name unchanged.</summary>
    public static bool Load(nint L, ReadOnlySpan<byte> text, string name)
    {
        text = text[ByteOrderMark.End(text)..];
        fixed (byte* first = text, chunk = Encoding.UTF8.GetBytes($"@{name}\0")) return Load(L, first, (nuint)text.Length, chunk);
    }

    /// <summary>Accepts source text only, because crafted bytecode can take over the process.</summary>
    static bool Load(nint L, byte* text, nuint length, byte* name)
    {
        fixed (byte* mode = "t"u8) return luaL_loadbufferx(L, text, length, name, mode) == 0;
    }

    /// <summary>load(text, name, [globals])</summary>
    static int Compile(LuaStack s)
    {
        var L = s.State;
        if (lua_type(L, 1) != Native.String) throw Conversions.Wrong(s, 1, "string or function");
        if (lua_type(L, 2) != Native.String) throw Conversions.Wrong(s, 2, "string");
        nuint length;
        var text = lua_tolstring(L, 1, &length);
        if (!Load(L, text, length, lua_tolstring(L, 2, null)))
        {
            lua_pushnil(L);
            lua_rotate(L, -2, 1);
            return 2;
        }
        if (s.Count > 3)
        {
            lua_pushvalue(L, 3);
            lua_setupvalue(L, -2, 1);
        }
        return 1;
    }

    /// <summary>The searcher for `require`: returns the compiled module and its name.</summary>
    static int FindModule(LuaStack s)
    {
        var name = s.GetText(1) ?? "";
        foreach (var find in s.Env.Finders)
        {
            if (find(ref name) is not { } text) continue;
            if (!Load(s.State, text, name)) throw new LuaException(s.GetText(-1)!);
            s.Push(name);
            return 2;
        }
        return 0;
    }

    static int Print(LuaStack s)
    {
        Log.Info("lua", s.GetText(1)!);
        return 0;
    }

    /// <summary>Takes a new coroutine, or the function that coroutine.wrap has made of it, and returns the coroutine.</summary>
    static int Watch(LuaStack s)
    {
        if (lua_type(s.State, 1) == Native.Function) lua_getupvalue(s.State, 1, 1);
        var coroutine = lua_tothread(s.State, -1);
        if (coroutine == 0) throw Conversions.Wrong(s, 1, "coroutine");
        s.Env.Watch.Add(coroutine);
        return 1;
    }

    static int Forget(LuaStack s)
    {
        s.Env.Watch.Remove(lua_tothread(s.State, 1));
        return 0;
    }

    /// <summary>Lets scripts test for a destroyed object, for which obj == nil is false in Lua.</summary>
    static int IsNull(LuaStack s) => s.Push(s.IsGone(1) || !s.Get<object>(1).IsAlive());
}
