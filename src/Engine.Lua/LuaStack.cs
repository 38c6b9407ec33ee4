using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Unicode;
using Engine.Lua.Interop;
using static Engine.Lua.Interop.Native;

namespace Engine.Lua;

/// <summary>
/// The Lua stack of one call, indexed from 1. The generated wrappers use it. The JIT resolves the typeof(T)
/// tests, so they cost nothing at run time.
/// </summary>
public readonly unsafe struct LuaStack
{
    readonly nint _state;

    internal LuaStack(nint state) => _state = state;

    internal nint State => _state;

    internal LuaEnv Env => LuaEnv.Of(_state);

    public int Count => lua_gettop(_state);

    /// <summary>Reserves more stack slots. A function called from Lua starts with 20 free ones.</summary>
    internal void Reserve(int slots)
    {
        if (lua_checkstack(_state, slots) == 0) throw new LuaException("Lua's stack is full");
    }

    // ---- reading

    /// <summary>Reads a value, or throws a LuaArgumentException if it has the wrong type. A missing value counts as nil.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public T Get<T>(int i)
    {
        if (typeof(T) == typeof(float)) return Unsafe.BitCast<float, T>((float)GetNumber(i));
        if (typeof(T) == typeof(double)) return Unsafe.BitCast<double, T>(GetNumber(i));
        if (typeof(T) == typeof(int)) return Unsafe.BitCast<int, T>((int)GetWhole(i, int.MinValue, int.MaxValue));
        if (typeof(T) == typeof(long)) return Unsafe.BitCast<long, T>(GetWhole(i, long.MinValue, long.MaxValue));
        if (typeof(T) == typeof(bool)) return Unsafe.BitCast<bool, T>(GetBool(i));
        if (typeof(T) == typeof(string)) return (T)(object)GetText(i)!;
        if (!typeof(T).IsValueType) return GetObject(i) is T known ? known : (T)Conversions.Get(this, i, typeof(T))!;
        if (typeof(T) == typeof(char))
            return Unsafe.BitCast<char, T>(GetText(i) is { Length: 1 } text ? text[0] : throw Wrong(i, "string of one letter"));
        if (IsNumber<T>()) return Cut<T>(GetWhole(i, ValueType<T>.Range.Min, ValueType<T>.Range.Max));
        return GetStruct<T>(i);
    }

    public T? GetOrNull<T>(int i) where T : struct => IsNil(i) ? null : Get<T>(i);

    /// <summary>
    /// Reads a `params` array: all values from this index on, or the elements of the one table or array that stands for them.
    /// </summary>
    public T[] GetRest<T>(int i)
    {
        if (Count == i && (GetObject(i) is T[] || lua_type(_state, i) == Table && Env.Classes.OfTable(this, i) == null)) return Get<T[]>(i);
        var rest = new T[Math.Max(0, Count - i + 1)];
        for (var n = 0; n < rest.Length; n++) rest[n] = Get<T>(i + n);
        return rest;
    }

    /// <summary>The object that a member is called on.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public T This<T>() where T : class => GetObject(1) as T ?? throw Wrong(1, typeof(T).Name);

    /// <summary>The struct that a member is called on, by reference, so that changes are visible to Lua.</summary>
    public ref T ThisStruct<T>() where T : struct
    {
        var handle = (Handle*)lua_touserdata(_state, 1);
        if (handle != null && handle->Slot == Handle.Inline - ValueType<T>.Number) return ref Unsafe.AsRef<T>(handle + 1);
        if (GetObject(1) is T) return ref Unsafe.Unbox<T>(GetObject(1)!);
        throw Wrong(1, typeof(T).Name);
    }

    /// <summary>Whether the Lua value is of the kind that stands for T; used to choose between overloads.</summary>
    public bool Is<T>(int i)
    {
        if (typeof(T) == typeof(bool)) return lua_type(_state, i) == Native.Boolean;
        if (typeof(T) == typeof(float) || typeof(T) == typeof(double)) return lua_type(_state, i) == Number;
        if (typeof(T) == typeof(char)) return lua_type(_state, i) == Native.String;
        if (typeof(T) == typeof(int)) return IsWhole(i) && lua_tointegerx(_state, i, null) is >= int.MinValue and <= int.MaxValue;
        if (IsNumber<T>()) return IsWhole(i);
        if (!typeof(T).IsValueType) return IsNil(i) || GetObject(i) is T || Conversions.Fits(this, i, typeof(T));
        var handle = (Handle*)lua_touserdata(_state, i);
        return handle != null && handle->Slot == Handle.Inline - ValueType<T>.Number || GetObject(i) is T;
    }

    /// <summary>Like Is, but a number also counts as a text. It chooses an overload after Is has found none.</summary>
    public bool Reads<T>(int i) =>
        Is<T>(i) || (typeof(T) == typeof(string) || typeof(T) == typeof(byte[]) || typeof(T) == typeof(char))
            && lua_type(_state, i) == Number;

    /// <summary>Like Reads, but a number with a fraction also counts as a whole one. Asked after Reads has found no overload.</summary>
    public bool Cuts<T>(int i) =>
        Reads<T>(i) || typeof(T) != typeof(bool) && IsNumber<T>() && lua_type(_state, i) == Number
            && Math.Truncate(lua_tonumberx(_state, i, null)) is var whole
            && whole >= ValueType<T>.Range.Min && whole <= ValueType<T>.Range.Max;

    /// <summary>
    /// Whether the value is valid UTF-8 without zero bytes. It chooses between string and byte[] overloads, as both are strings in Lua.
    /// </summary>
    public bool IsText(int i) => lua_type(_state, i) == Native.String && GetBytes(i) is var text && !text.Contains((byte)0)
        && Utf8.IsValid(text);

    public bool IsNil(int i) => lua_type(_state, i) <= Nil;

    /// <summary>Whether the value is a collected object that a Lua finaliser has resurrected.</summary>
    internal bool IsGone(int i)
    {
        var handle = (Handle*)lua_touserdata(_state, i);
        return handle != null && handle->Slot == 0;
    }

    internal bool IsWhole(int i)
    {
        int whole;
        return lua_type(_state, i) == Number && (lua_tointegerx(_state, i, &whole) | 1) != 0 && whole != 0;
    }

    double GetNumber(int i) => lua_type(_state, i) == Number ? lua_tonumberx(_state, i, null) : throw Wrong(i, "number");

    /// <summary>Reads a whole number. As in a C# cast, a fraction is cut off: scripts divide, and rarely mean the rest.</summary>
    long GetWhole(int i, long min, long max)
    {
        var value = lua_isinteger(_state, i) != 0 || IsWhole(i) ? lua_tointegerx(_state, i, null) : CutFraction(i);
        return value >= min && value <= max ? value : throw new LuaArgumentException(i, $"{value} is out of range, from {min} to {max}");
    }

    /// <summary>Inlined, it would slow every GetWhole.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    long CutFraction(int i)
    {
        if (lua_type(_state, i) != Number) throw Wrong(i, "whole number");
        var value = Math.Truncate(lua_tonumberx(_state, i, null));
        if (value is >= long.MinValue and < -(double)long.MinValue) return (long)value;
        throw new LuaArgumentException(i, $"{value} is out of range");
    }

    static T Cut<T>(long value) => Unsafe.As<long, T>(ref value);       // assumes a little-endian machine

    /// <summary>Reads a boolean; nil is false. Other values throw rather than count as true, because they are probably mistakes.</summary>
    bool GetBool(int i) => lua_type(_state, i) is Native.Boolean or Nil or None ? lua_toboolean(_state, i) != 0 : throw Wrong(i, "boolean");

    /// <summary>Reads a text. As in Lua's own functions, a number is one too: 5 is "5", and 2.5 is "2.5".</summary>
    internal string? GetText(int i)
    {
        var type = lua_type(_state, i);
        if (type <= Nil) return null;
        return type == Native.String || BecomesText(i) ? ShortTexts.Decode(GetBytes(i)) : throw Wrong(i, "string");
    }

    /// <summary>
    /// Turns a number on the stack into a string, and returns whether the value is one now. Inlined, its call would slow every GetText.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    internal bool BecomesText(int i)
    {
        if (lua_type(_state, i) == Number) lua_numbertostring(_state, i, null);
        return lua_type(_state, i) == Native.String;
    }

    /// <summary>A Lua string's bytes without a copy, valid while it is on the stack. The value must be a string.</summary>
    internal ReadOnlySpan<byte> GetBytes(int i)
    {
        nuint length;
        var bytes = lua_tolstring(_state, i, &length);
        return new ReadOnlySpan<byte>(bytes, checked((int)length));
    }

    internal object? GetObject(int i)
    {
        var handle = (Handle*)lua_touserdata(_state, i);
        return handle == null || handle->Slot <= 0 ? null : Env.Objects[handle->Slot];
    }

    T GetStruct<T>(int i)
    {
        var handle = (Handle*)lua_touserdata(_state, i);
        if (handle != null && handle->Slot == Handle.Inline - ValueType<T>.Number) return Unsafe.ReadUnaligned<T>(handle + 1);
        return GetObject(i) is T boxed ? boxed : throw Wrong(i, typeof(T).Name);
    }

    // ---- pushing; each returns 1, the number of values pushed

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public int Push<T>(T value)
    {
        if (typeof(T) == typeof(float)) lua_pushnumber(_state, Unsafe.BitCast<T, float>(value));
        else if (typeof(T) == typeof(double)) lua_pushnumber(_state, Unsafe.BitCast<T, double>(value));
        else if (typeof(T) == typeof(int)) lua_pushinteger(_state, Unsafe.BitCast<T, int>(value));
        else if (typeof(T) == typeof(long)) lua_pushinteger(_state, Unsafe.BitCast<T, long>(value));
        else if (typeof(T) == typeof(bool)) lua_pushboolean(_state, Unsafe.BitCast<T, bool>(value) ? 1 : 0);
        else if (typeof(T) == typeof(string)) PushText((string?)(object?)value);
        else if (!typeof(T).IsValueType) Conversions.Push(this, value);
        else if (typeof(T) == typeof(char)) PushText(value!.ToString());
        else if (IsNumber<T>()) lua_pushinteger(_state, Widen(value));
        else if (typeof(T).IsEnum) PushDistinct(value);
        else PushStruct(value);
        return 1;
    }

    public int PushOrNull<T>(T? value) where T : struct
    {
        if (value is { } known) return Push(known);
        lua_pushnil(_state);
        return 1;
    }

    /// <summary>Whether Lua sees T's values as whole numbers.</summary>
    static bool IsNumber<T>() => typeof(T).IsPrimitive || typeof(T).IsEnum && !ValueType<T>.IsDistinct;

    static long Widen<T>(T value) => Unsafe.SizeOf<T>() switch
    {
        1 => ValueType<T>.Range.Min < 0 ? Unsafe.BitCast<T, sbyte>(value) : Unsafe.BitCast<T, byte>(value),
        2 => ValueType<T>.Range.Min < 0 ? Unsafe.BitCast<T, short>(value) : Unsafe.BitCast<T, ushort>(value),
        4 => ValueType<T>.Range.Min < 0 ? Unsafe.BitCast<T, int>(value) : Unsafe.BitCast<T, uint>(value),
        _ => Unsafe.BitCast<T, long>(value),
    };

    internal void PushText(string? text)
    {
        if (text == null)
        {
            lua_pushnil(_state);
            return;
        }
        const int Small = 512;
        if (text.Length * 3 <= Small)
        {
            var buffer = stackalloc byte[Small];
            lua_pushlstring(_state, buffer, (nuint)Encoding.UTF8.GetBytes(text, new Span<byte>(buffer, Small)));
        }
        else PushBytes(Encoding.UTF8.GetBytes(text));
    }

    internal void PushBytes(ReadOnlySpan<byte> bytes)
    {
        // Probe large allocations first: Lua's out-of-memory error would longjmp over this frame, while .NET's can be caught.
        if (bytes.Length > 1 << 24) NativeMemory.Free(NativeMemory.Alloc((nuint)bytes.Length));
        fixed (byte* first = bytes) lua_pushlstring(_state, first, (nuint)bytes.Length);
    }

    void PushStruct<T>(T value)
    {
        var known = Env.Classes.OfStruct(ValueType<T>.Number);
        if (known == null)
        {
            Conversions.Push(this, value);
            return;
        }
        var metatable = Env.Classes.GetMetatable(_state, known);
        var handle = (Handle*)lua_newuserdatauv(_state, (nuint)(sizeof(Handle) + Unsafe.SizeOf<T>()), 0);
        *handle = new Handle { Class = known.Id, Slot = Handle.Inline - ValueType<T>.Number };
        Unsafe.WriteUnaligned(handle + 1, value);
        lua_rawgeti(_state, Registry, metatable);
        lua_setmetatable(_state, -2);
    }

    /// <summary>Pushes the value of a [DistinctInLua] enum. It is always the same userdata, so it can also be a table's key.</summary>
    void PushDistinct<T>(T value)
    {
        if (Env.Classes.OfStruct(ValueType<T>.Number) is not { } known)
        {
            lua_pushinteger(_state, Widen(value));
            return;
        }
        lua_rawgeti(_state, Registry, known.Values);
        if (lua_rawgeti(_state, -1, Widen(value)) == Nil)
        {
            lua_settop(_state, -2);
            PushStruct(value);
            lua_pushvalue(_state, -1);
            lua_rawseti(_state, -3, Widen(value));
        }
        lua_copy(_state, -1, -2);
        lua_settop(_state, -2);
    }

    // ---- errors

    LuaArgumentException Wrong(int i, string expected) => Conversions.Wrong(this, i, expected);

    /// <summary>The exception for arguments that match none of a method's overloads.</summary>
    public Exception NoOverload(string signatures) => Conversions.NoOverload(this, signatures);
}
