using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using static Engine.Lua.Native;

namespace Engine.Lua;

/// <summary>
/// What Lua calls. No exception may leave these functions, and none of them may raise a Lua error while it runs:
/// either would end the process.
/// </summary>
[StackTraceHidden]
static unsafe class Callbacks
{
    /// <summary>Runs the C# function whose address is the closure's first upvalue; the second is its name for messages.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Call(nint L)
    {
        var env = LuaEnv.Of(L);
        var outer = env.Running;
        env.Running = L;
        int results;
        try
        {
            results = ((delegate*<LuaStack, int>)lua_touserdata(L, Upvalue(1)))(new LuaStack(L));
        }
        catch (Exception e)
        {
            results = Fail(env, L, e);
        }
        env.Running = outer;
        return results;
    }

    public static void PushFunction(nint L, delegate*<LuaStack, int> function, string name)
    {
        lua_pushlightuserdata(L, (nint)function);
        new LuaStack(L).PushText(name);
        lua_pushcclosure(L, &Call, 2);
    }

    /// <summary>Leaves a value that Lua closes as soon as the C# function has returned; its __close raises the error.</summary>
    static int Fail(LuaEnv env, nint L, Exception e)
    {
        const int Longest = 1 << 20;                // letters; a script can make a text that fits into no message
        var stack = new LuaStack(L);
        string text;
        try
        {
            text = e is LuaArgumentException argument ? Conversions.Explain(stack, argument) : Describe(e);
            if (text.Length > Longest) text = text[..Longest];
        }
        catch (Exception)                           // exceptions write their own texts, and may fail at it
        {
            text = e.GetType().Name;
        }
        lua_settop(L, 0);
        luaL_where(L, 1);
        lua_createtable(L, 1, 0);
        stack.PushText(e is LuaException ? text : stack.GetText(1) + text);
        lua_rawseti(L, 2, 1);
        lua_rawgeti(L, Registry, env.Cage.Raiser);
        lua_setmetatable(L, 2);
        lua_toclose(L, 2);
        return 0;
    }

    /// <summary>An error of a script has its stack already; the C# calls that it passed are added, unless it has grown too long.</summary>
    static string Describe(Exception e) =>
        e is not LuaException ? e.ToString() : e.Message.Length > 20_000 ? e.Message : $"{e.Message}\n{e.StackTrace}";

    /// <summary>Errors in finalisers, for which Lua has no other way. They come in pieces.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    public static void Warn(nint L, byte* piece, int more)
    {
        var env = LuaEnv.Of(L);
        try
        {
            env.Warning.Append(Marshal.PtrToStringUTF8((nint)piece));
            if (more != 0) return;
            var text = env.Warning.ToString();
            env.Warning.Clear();
            if (!text.StartsWith('@')) Log.Error("lua", text);     // "@on" and "@off" are orders to the library's own printer
        }
        catch (Exception)                           // a text that fits into no message
        {
            env.Warning.Clear();
        }
    }
}
