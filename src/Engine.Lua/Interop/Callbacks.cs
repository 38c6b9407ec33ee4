using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static Engine.Lua.Interop.Native;

namespace Engine.Lua.Interop;

/// <summary>
/// The native entry points that Lua calls. They must neither let an exception escape nor raise a Lua error: either would end the process.
/// </summary>
[StackTraceHidden]
static unsafe class Callbacks
{
    /// <summary>Runs the C# function whose address is the closure's first upvalue. Its name and its needs follow, for messages.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Call(nint L)
    {
        var env = LuaEnv.Of(L);
        var outer = env.Running;
        env.Running = L;
        int results;
        try
        {
            if (LuaEnv.CallListener is { } listener) listener(Marshal.PtrToStringUTF8((nint)lua_tolstring(L, Upvalue(2), null))!);
            results = ((delegate*<LuaStack, int>)lua_touserdata(L, Upvalue(1)))(new LuaStack(L));
        }
        catch (Exception e)
        {
            results = Fail(env, L, e);
        }
        env.Running = outer;
        return results;
    }

    /// <param name="needs">See LuaMember.Needs.</param>
    public static void PushFunction(nint L, delegate*<LuaStack, int> function, string name, string needs = "")
    {
        lua_pushlightuserdata(L, (nint)function);
        new LuaStack(L).PushText(name);
        new LuaStack(L).PushText(needs);
        lua_pushcclosure(L, &Call, 3);
    }

    /// <summary>
    /// Pushes a to-be-closed value. Its __close raises the Lua error after the C# function has returned, when that is safe.
    /// </summary>
    static int Fail(LuaEnv env, nint L, Exception e)
    {
        const int Longest = 1 << 20;                // characters; scripts can produce huge error texts
        var stack = new LuaStack(L);
        string text;
        try
        {
            text = Describe(stack, e);
            if (text.Length > Longest) text = text[..Longest];
        }
        catch (Exception)                           // an exception's ToString can throw too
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

    /// <summary>
    /// Formats an exception. A script error already has its Lua stack; the C# stack is appended unless the message is very long.
    /// </summary>
    static string Describe(LuaStack s, Exception e)
    {
        if ((e as LuaArgumentException ?? Conversions.FindMissing(s, e, s.GetText(Upvalue(3)) ?? "")) is { } wrong)
            return Conversions.Explain(s, wrong) + wrong.Trace;
        if (e is not LuaException) return e.ToString();
        return e.Message.Length > 20_000 ? e.Message : $"{e.Message}\n{e.StackTrace}";
    }

    /// <summary>The hook of LuaWatch. It ends itself, and tells where the script is.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    public static void TellPlace(nint L, nint _)
    {
        lua_sethook(L, null, 0, 0);
        luaL_where(L, 0);
        string? place = null;
        try
        {
            place = new LuaStack(L).GetText(-1);
        }
        catch (Exception)                           // no memory for the text
        {
        }
        lua_settop(L, -2);
        LuaEnv.Of(L).Watch.Answer(place);
    }

    /// <summary>Lua's warning callback, its only way to report errors in finalisers. A message arrives in pieces.</summary>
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
            if (!text.StartsWith('@')) Log.Error("lua", text);     // "@on" and "@off" are control messages
        }
        catch (Exception)                           // the text is too large for a string
        {
            env.Warning.Clear();
        }
    }
}
