using static Engine.Lua.Interop.Native;

namespace Engine.Lua;

/// <summary>Checks source text without running it. Any thread may call.</summary>
public static class LuaSyntax
{
    /// <summary>Returns the first mistake as "line 12: what is wrong"; null for sound text.</summary>
    public static string? FindMistake(ReadOnlySpan<byte> text)
    {
        const string name = "text";
        var L = luaL_newstate();
        if (L == 0) throw new OutOfMemoryException("No memory to check a script");
        try
        {
            return Cage.Load(L, text, name) ? null : $"line {new LuaStack(L).GetText(-1)![(name.Length + 1)..]}";
        }
        finally
        {
            lua_close(L);
        }
    }
}
