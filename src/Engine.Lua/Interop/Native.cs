using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

[assembly: DisableRuntimeMarshalling]

namespace Engine.Lua.Interop;

/// <summary>
/// The functions of the Lua C API that this project calls. They must never raise a Lua error, because its longjmp over C# frames would end
/// the process. Operations that can fail, other than by lack of memory, run in Lua through lua_pcallk. Functions marked
/// SuppressGCTransition are short and never run a callback, so they cost no more than a plain call.
/// </summary>
static unsafe class Native
{
    const string Library = "lua54";

    public const int Registry = -1_001_000;
    public const int Globals = 2;                   // the registry index of the globals table
    public const int MultipleResults = -1;

    public const int CountHook = 8;                 // the hook's mask: call it after a number of instructions

    public const int None = -1, Nil = 0, Boolean = 1, Number = 3, String = 4, Table = 5, Function = 6, UserData = 7;

    public static int Upvalue(int index) => Registry - index;

    /// <summary>The address of a luaopen_ function of Lua's standard library.</summary>
    public static nint Opener(string name) =>
        NativeLibrary.GetExport(NativeLibrary.Load(Library, Assembly.GetExecutingAssembly(), null), name);

    // ---- states

    [DllImport(Library)] public static extern nint luaL_newstate();
    [DllImport(Library)] public static extern void lua_close(nint L);
    [DllImport(Library)] public static extern void lua_setwarnf(nint L, delegate* unmanaged[Cdecl]<nint, byte*, int, void> f, nint ud);
    [DllImport(Library)] public static extern int lua_pcallk(nint L, int args, int results, int handler, nint context, nint k);
    [DllImport(Library)] public static extern int luaL_loadbufferx(nint L, byte* text, nuint length, byte* name, byte* mode);
    [DllImport(Library)] public static extern void luaL_requiref(nint L, byte* name, nint open, int global);

    /// <summary>
    /// Turns a number on the stack into a string. That may run finalisers, so it must not be called through lua_tolstring below.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_tolstring")] public static extern byte* lua_numbertostring(nint L, int index, nuint* length);

    /// <summary>The only function here that any thread may call, as long as Lua doesn't free the coroutine meanwhile.</summary>
    [DllImport(Library)] public static extern void lua_sethook(nint L, delegate* unmanaged[Cdecl]<nint, nint, void> f, int mask, int count);

    [DllImport(Library)] public static extern void luaL_where(nint L, int level);
    [DllImport(Library)] public static extern void lua_toclose(nint L, int index);

    // ---- creating values; each may run a garbage collection step, and so finalisers

    [DllImport(Library)] public static extern byte* lua_pushlstring(nint L, byte* text, nuint length);
    [DllImport(Library)] public static extern void* lua_newuserdatauv(nint L, nuint size, int userValues);
    [DllImport(Library)] public static extern void lua_createtable(nint L, int list, int fields);
    [DllImport(Library)] public static extern void lua_pushcclosure(nint L, delegate* unmanaged[Cdecl]<nint, int> f, int upvalues);
    [DllImport(Library)] public static extern int luaL_ref(nint L, int table);
    [DllImport(Library)] public static extern byte* lua_setupvalue(nint L, int function, int n);
    [DllImport(Library)] public static extern void lua_rawset(nint L, int table);      // the key may be neither nil nor NaN
    [DllImport(Library)] public static extern void lua_rawseti(nint L, int table, long n);
    [DllImport(Library)] public static extern int lua_setmetatable(nint L, int index);

    // ---- reading and moving stack values

    [DllImport(Library), SuppressGCTransition] public static extern int lua_gettop(nint L);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_settop(nint L, int top);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_rotate(nint L, int index, int n);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_copy(nint L, int from, int to);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_checkstack(nint L, int slots);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_type(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_isinteger(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_toboolean(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern long lua_tointegerx(nint L, int index, int* isInteger);
    [DllImport(Library), SuppressGCTransition] public static extern double lua_tonumberx(nint L, int index, int* isNumber);
    [DllImport(Library), SuppressGCTransition] public static extern void* lua_touserdata(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern nint lua_tothread(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern nint lua_topointer(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern byte* lua_getupvalue(nint L, int function, int n);
    [DllImport(Library), SuppressGCTransition] public static extern nuint lua_rawlen(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_rawgeti(nint L, int table, long n);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_rawget(nint L, int table);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_next(nint L, int table);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_getmetatable(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void luaL_unref(nint L, int table, int reference);

    /// <summary>Call this only on strings: it converts numbers in place, which allocates.</summary>
    [DllImport(Library), SuppressGCTransition] public static extern byte* lua_tolstring(nint L, int index, nuint* length);

    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushnil(nint L);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushboolean(nint L, int value);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushinteger(nint L, long value);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushnumber(nint L, double value);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushvalue(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushlightuserdata(nint L, nint value);
}
