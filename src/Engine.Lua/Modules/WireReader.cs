/*
 * Walks a protocol buffer from front to back without copying it. After Next returns true, the
 * caller must consume that field's value with a matching read or Skip, or the following Next would
 * take value bytes for a tag. All reads go through Take, which shortens _rest.
 */
using System.Buffers.Binary;

namespace Engine.Lua.Modules;

/// <summary>Reads protocol buffers. Damaged bytes raise an InvalidDataException.</summary>
ref struct WireReader(ReadOnlySpan<byte> bytes)
{
    public const int Varint = 0, Fixed64 = 1, Bytes = 2, Fixed32 = 5;

    ReadOnlySpan<byte> _rest = bytes;

    /// <summary>The next field's number and wire type; false at the end.</summary>
    public bool Next(out int field, out int wire)
    {
        field = 0;
        wire = 0;
        if (_rest.IsEmpty) return false;
        var tag = ReadVarint();
        // The low three bits are the wire type, the rest the field number: tag 0x12 gives wire 2
        // and field 2.
        wire = (int)(tag & 7);
        field = (int)(tag >> 3);
        return field > 0 ? true : throw new InvalidDataException("A field has the number 0");
    }

    public readonly bool IsAtEnd => _rest.IsEmpty;

    public ulong ReadVarint()
    {
        ulong value = 0;
        // Each byte adds seven bits, lowest group first, until one is below 0x80: AC 02 gives 44 +
        // (2 << 7) = 300.
        for (var shift = 0; shift < 70; shift += 7)
        {
            var next = Take(1)[0];
            value |= (ulong)(next & 0x7f) << shift;
            if (next < 0x80) return value;
        }
        throw new InvalidDataException("A number has more than ten bytes");
    }

    public ulong ReadFixed64() => BinaryPrimitives.ReadUInt64LittleEndian(Take(8));

    public uint ReadFixed32() => BinaryPrimitives.ReadUInt32LittleEndian(Take(4));

    public ReadOnlySpan<byte> ReadBytes() => Take(ReadVarint());

    /// <summary>Reads a field's raw numeric value for the given wire type.</summary>
    public ulong ReadNumber(int wire) => wire switch
    {
        Varint => ReadVarint(),
        Fixed64 => ReadFixed64(),
        Fixed32 => ReadFixed32(),
        _ => throw new InvalidDataException($"There are no numbers of wire type {wire}"),
    };

    public void Skip(int wire)
    {
        if (wire == Bytes) ReadBytes();
        else ReadNumber(wire);
    }

    ReadOnlySpan<byte> Take(ulong count)
    {
        // Comparing as ulong before the casts keeps a huge length prefix from wrapping to a small
        // or negative int.
        if (count > (ulong)_rest.Length) throw new InvalidDataException("It ends too early");
        var taken = _rest[..(int)count];
        _rest = _rest[(int)count..];
        return taken;
    }
}
