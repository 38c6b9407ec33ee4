using System.Buffers.Binary;

namespace Engine.Lua.Modules;

/// <summary>A C array or struct, or an element of one. Elements share the memory of the whole.</summary>
sealed class CValue(CType type, Memory<byte> memory)
{
    public CType Type => type;
    public Span<byte> Bytes => memory.Span;

    /// <summary>Finds an array element by index or a struct field by name.</summary>
    public CValue Find(object? key)
    {
        if (type.Item != null)
        {
            if (key is not int index) throw new FormatException($"'{key}' is no index of {type.Name}");
            if ((uint)index >= (uint)type.Count)
                throw new FormatException($"{type.Name} has no item {index}: they go from 0 to {type.Count - 1}");
            return Part(type.Item, index * type.Item.Size);
        }
        foreach (var (name, field, offset) in type.Fields!)
            if (name.Equals(key)) return Part(field, offset);
        throw new FormatException($"{type.Name} has no field '{key}'");
    }

    CValue Part(CType part, int offset) => new(part, memory.Slice(offset, part.Size));

    // ---- numbers

    public double Float
    {
        get => type.Size == 4 ? BinaryPrimitives.ReadSingleLittleEndian(Bytes) : BinaryPrimitives.ReadDoubleLittleEndian(Bytes);
        set
        {
            if (type.Size == 4) BinaryPrimitives.WriteSingleLittleEndian(Bytes, (float)value);
            else BinaryPrimitives.WriteDoubleLittleEndian(Bytes, value);
        }
    }

    /// <summary>The value as an integer. Setting one that doesn't fit truncates it, as in C.</summary>
    public long Whole
    {
        get
        {
            Span<byte> wide = stackalloc byte[8];
            wide.Fill(type.IsSigned && Bytes[^1] >= 0x80 ? (byte)0xff : (byte)0);
            Bytes.CopyTo(wide);
            return BinaryPrimitives.ReadInt64LittleEndian(wide);
        }
        set
        {
            Span<byte> wide = stackalloc byte[8];
            BinaryPrimitives.WriteInt64LittleEndian(wide, type.IsBool && value != 0 ? 1 : value);
            wide[..type.Size].CopyTo(Bytes);
        }
    }
}
