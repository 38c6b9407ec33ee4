namespace Engine.Lua;

/// What the stack has to know about a value type, worked out once.
static class ValueType<T>
{
    /// Tells struct types apart inside Lua values.
    public static readonly int Number = Interlocked.Increment(ref Handle.LastType);

    /// For enumerations and small integers: the whole numbers that fit.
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
