namespace Engine.Lua.Interop;

/// <summary>Cached facts that LuaStack needs about a value type.</summary>
static class ValueType<T>
{
    /// <summary>A unique number that identifies the struct type inside Lua userdata.</summary>
    public static readonly int Number = Interlocked.Increment(ref Handle.LastType);

    /// <summary>Whether T is an enum that is marked with [DistinctInLua].</summary>
    public static readonly bool IsDistinct = typeof(T).IsDefined(typeof(DistinctInLuaAttribute), false);

    /// <summary>The valid range, for enums and integer types.</summary>
    public static readonly (long Min, long Max) Range = Type.GetTypeCode(typeof(T)) switch
    {
        TypeCode.SByte => (sbyte.MinValue, sbyte.MaxValue),
        TypeCode.Byte => (byte.MinValue, byte.MaxValue),
        TypeCode.Int16 => (short.MinValue, short.MaxValue),
        TypeCode.UInt16 => (ushort.MinValue, ushort.MaxValue),
        TypeCode.Int32 => (int.MinValue, int.MaxValue),
        TypeCode.UInt32 => (uint.MinValue, uint.MaxValue),
        _ => (long.MinValue, long.MaxValue),                    // ulong keeps its bits, so its upper half is negative in Lua
    };
}
