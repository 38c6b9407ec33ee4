namespace Engine.Lua;

/// <summary>What the stack has to know about a value type, worked out once.</summary>
static class ValueType<T>
{
    /// <summary>Tells struct types apart inside Lua values.</summary>
    public static readonly int Number = Interlocked.Increment(ref Handle.LastType);

    /// <summary>For enumerations and small integers: the whole numbers that fit.</summary>
    public static readonly (long Min, long Max) Range = Type.GetTypeCode(typeof(T)) switch
    {
        TypeCode.SByte => (sbyte.MinValue, sbyte.MaxValue),
        TypeCode.Byte => (byte.MinValue, byte.MaxValue),
        TypeCode.Int16 => (short.MinValue, short.MaxValue),
        TypeCode.UInt16 => (ushort.MinValue, ushort.MaxValue),
        TypeCode.Int32 => (int.MinValue, int.MaxValue),
        TypeCode.UInt32 => (uint.MinValue, uint.MaxValue),
        _ => (long.MinValue, long.MaxValue),                    // ulong keeps its bits: the upper half is negative in Lua
    };
}
