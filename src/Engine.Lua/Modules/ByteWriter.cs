using System.Buffers;

namespace Engine.Lua.Modules;

/// <summary>A growable byte buffer. It rents its memory from ArrayPool, so dispose of it.</summary>
ref struct ByteWriter : IDisposable
{
    /// <summary>A small Lua table can hold another one countless times, or claim a length of billions.</summary>
    const int MostMebibytes = 64;

    byte[] _bytes;

    public ByteWriter() => _bytes = ArrayPool<byte>.Shared.Rent(1024);

    public int Length { get; private set; }

    public readonly ReadOnlySpan<byte> Written => _bytes.AsSpan(0, Length);

    /// <summary>Returns space for at least this many bytes. Call Add afterwards with the number actually written.</summary>
    public Span<byte> Reserve(int count)
    {
        if (_bytes.Length - Length < count)
        {
            if (count > (MostMebibytes << 20) - Length) throw new InvalidDataException($"it would take more than {MostMebibytes} MiB");
            var larger = ArrayPool<byte>.Shared.Rent(Math.Max(_bytes.Length * 2, Length + count));
            Written.CopyTo(larger);
            ArrayPool<byte>.Shared.Return(_bytes);
            _bytes = larger;
        }
        return _bytes.AsSpan(Length);
    }

    public void Add(int count) => Length += count;

    public void Write(byte value)
    {
        Reserve(1)[0] = value;
        Length++;
    }

    public void Write(ReadOnlySpan<byte> bytes)
    {
        bytes.CopyTo(Reserve(bytes.Length));
        Length += bytes.Length;
    }

    // ---- protocol buffers

    public void WriteVarint(ulong value)
    {
        for (; value >= 0x80; value >>= 7) Write((byte)(value | 0x80));
        Write((byte)value);
    }

    public void WriteTag(int field, int wire) => WriteVarint((ulong)field << 3 | (uint)wire);

    /// <summary>Inserts a varint length prefix before everything written since `start`.</summary>
    public void InsertLength(int start)
    {
        var end = Length;
        WriteVarint((ulong)(end - start));
        Span<byte> length = stackalloc byte[Length - end];
        _bytes.AsSpan(end, length.Length).CopyTo(length);
        _bytes.AsSpan(start, end - start).CopyTo(_bytes.AsSpan(start + length.Length));
        length.CopyTo(_bytes.AsSpan(start));
    }

    public readonly void Dispose() => ArrayPool<byte>.Shared.Return(_bytes);
}
