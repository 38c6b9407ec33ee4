using System.Text;
using Engine.Lua.Interop;
using static Engine.Lua.Interop.Native;

namespace Engine.Lua;

/// <summary>The slow-path conversions between Lua and C# values: everything but numbers, strings and wrapped objects.</summary>
static unsafe class Conversions
{
    /// <summary>Factories that wrap a Lua function in a delegate, by delegate type. Filled by the generated code.</summary>
    public static Dictionary<Type, Func<LuaFunction, Delegate>> Delegates { get; } = [];

    /// <summary>
    /// Factories that copy a Lua table into a list, array or dictionary, by collection type. Filled by the generated code.
    /// </summary>
    public static Dictionary<Type, Func<LuaTable, object>> Collections { get; } = [];

    /// <summary>Converts a Lua value to a reference type of which it isn't already an instance. Throws if it can't.</summary>
    public static object? Get(LuaStack s, int i, Type type)
    {
        if (s.IsNil(i)) return null;
        return TryGet(s, i, type) is { } value && type.IsInstanceOfType(value) ? value : throw Wrong(s, i, NameOf(type));
    }

    public static bool Fits(LuaStack s, int i, Type type) => lua_type(s.State, i) switch
    {
        Number or Native.Boolean => type == typeof(object),
        Native.String => type == typeof(string) || type == typeof(object) || type == typeof(byte[]),
        Table => type == typeof(object) || type == typeof(LuaTable) || Collections.ContainsKey(type)
            || type == typeof(Type) && s.Env.Classes.OfTable(s, i) != null,
        Function => type == typeof(object) || type == typeof(LuaFunction) || Delegates.ContainsKey(type),
        _ => TryGet(s, i, type) is { } value && type.IsInstanceOfType(value),
    };

    static object? TryGet(LuaStack s, int i, Type type)
    {
        var L = s.State;
        switch (lua_type(L, i))
        {
            case Native.Boolean: return lua_toboolean(L, i) != 0;
            case Number when type != typeof(byte[]): return GetNumber(s, i);
            case Number when s.BecomesText(i): return s.GetBytes(i).ToArray();
            case Native.String: return type == typeof(byte[]) ? s.GetBytes(i).ToArray() : s.GetText(i);
            case UserData:
                var handle = (Handle*)lua_touserdata(L, i);
                return handle->Slot < 0 ? s.Env.Classes[handle->Class].Box(handle + 1) : s.Env.Objects[handle->Slot];
            case Table when s.Env.Classes.OfTable(s, i) is { } found: return found.Type;
            case Table when Collections.TryGetValue(type, out var make): return Copy(s, i, make);
            case Function when type.IsSubclassOf(typeof(Delegate)):
                return Delegates.ContainsKey(type) ? ToDelegate((LuaFunction)s.Env.Held.Hold(s.State, i), type) : null;
            default: return s.Env.Held.Hold(s.State, i);
        }
    }

    static object Copy(LuaStack s, int i, Func<LuaTable, object> make)
    {
        using var table = (LuaTable)s.Env.Held.Hold(s.State, i);
        try
        {
            return make(table);
        }
        catch (LuaException e)
        {
            throw new LuaArgumentException(i, e.Message);
        }
    }

    /// <summary>Boxes a Lua number. Whole values become int or long, because scripts don't distinguish 3.0 from 3.</summary>
    static object GetNumber(LuaStack s, int i)
    {
        if (!s.IsWhole(i)) return lua_tonumberx(s.State, i, null);
        var value = lua_tointegerx(s.State, i, null);
        return value is >= int.MinValue and <= int.MaxValue ? (object)(int)value : value;
    }

    public static Delegate ToDelegate(LuaFunction function, Type type) =>
        Delegates.TryGetValue(type, out var make)
            ? make(function)
            : throw new InvalidOperationException($"No script function can become a {type}: list it in a [LuaClasses]");

    public static void Push(LuaStack s, object? value)
    {
        var L = s.State;
        var env = s.Env;
        if (value == null || env.Objects.TryPush(L, value))
        {
            if (value == null) lua_pushnil(L);
            return;
        }
        switch (value)
        {
            case string text: s.PushText(text); break;
            case bool yes: s.Push(yes); break;
            case int number: s.Push(number); break;
            case long number: s.Push(number); break;
            case float number: s.Push(number); break;
            case double number: s.Push(number); break;
            case char letter: s.Push(letter); break;
            case byte[] bytes: s.PushBytes(bytes); break;
            case Enum when env.Classes.Of(value.GetType()).PushBoxed != null: env.Objects.PushNew(s, value); break;
            case Enum or byte or sbyte or short or ushort or uint: lua_pushinteger(L, Convert.ToInt64(value, null)); break;
            case ulong number: s.Push(number); break;
            case LuaReference held when held.Env == env: PushHeld(L, held); break;
            case Delegate { Target: LuaFunction held } when held.Env == env: PushHeld(L, held); break;
            case Type type when env.Classes.TryPushTable(L, type): break;
            default: env.Objects.PushNew(s, value); break;
        }
    }

    static void PushHeld(nint L, LuaReference held)
    {
        // A retired environment still has its values, and needs them to describe its functions.
        if (held.Number != 0 || held.CanBeUsed()) lua_rawgeti(L, Registry, held.Number);
        else lua_pushnil(L);
    }

    // ---- error messages

    public static LuaArgumentException Wrong(LuaStack s, int i, string expected) => new(i, $"{expected} expected, got {Describe(s, i)}");

    /// <summary>The type's name as error messages show it to script authors.</summary>
    static string NameOf(Type type)
    {
        if (Delegates.ContainsKey(type)) return "function";
        return Collections.ContainsKey(type) ? "table" : type.Name;
    }

    public static Exception NoOverload(LuaStack s, string signatures)
    {
        var given = new StringBuilder();
        for (var i = 1; i <= s.Count; i++) given.Append(i > 1 ? ", " : "").Append(Describe(s, i));
        return new LuaArgumentException(0, $"nothing takes ({given}). There are: {signatures}");
    }

    /// <summary>
    /// Finds the argument that C# missed: the first one that is nil, but needed. Asked only after C# has failed, since many functions never
    /// use what they would need.
    /// </summary>
    /// <param name="needs">See LuaMember.Needs.</param>
    public static LuaArgumentException? FindMissing(LuaStack s, Exception e, string needs)
    {
        if (e is not (NullReferenceException or ArgumentNullException)) return null;
        var needed = needs.Split(',');
        for (var i = 0; i < needed.Length; i++)
            if (needed[i] != "" && s.IsNil(i + 1)) return new(i + 1, $"{needed[i]} expected, got nil") { Trace = $"\n{e.StackTrace}" };
        return null;
    }

    /// <summary>Describes a Lua value's type for an error message.</summary>
    public static string Describe(LuaStack s, int i) => lua_type(s.State, i) switch
    {
        None or Nil => "nil",
        Native.Boolean => "boolean",
        Number => s.IsWhole(i) ? "number" : "number with a fraction",
        Native.String => "string",
        Table => "table",
        Function => "function",
        UserData => TryGet(s, i, typeof(object))?.GetType().Name ?? "object that is gone",
        _ => "coroutine",
    };

    /// <summary>Builds the error message for the script. The called member's name is in the closure's second upvalue.</summary>
    public static string Explain(LuaStack s, LuaArgumentException e)
    {
        var member = e.Member ?? s.GetText(Upvalue(2)) ?? "";
        if (member == "__index") return $"{s.Get<object>(2)}: {e.Message}";
        if (e.Index == 0) return $"{member}: {e.Message}";
        if (!member.Contains(':')) return $"bad argument #{e.Index} to '{member}' ({e.Message})";
        return e.Index == 1
            ? $"'{member}' wants its object first ({e.Message}): call it with ':'"
            : $"bad argument #{e.Index - 1} to '{member}' ({e.Message})";
    }
}
