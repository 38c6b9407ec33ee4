using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Text;
using Engine;

namespace ZorvGame;

/// <summary>
/// Reads and writes little-endian values. A read with an out argument returns the number of bytes that it got, or -1 without a
/// stream. If the data ends in the middle of a value, that value reads as 0. Writing past the end of a fixed buffer throws.
/// </summary>
sealed partial class JGameStream
{
    readonly Stream? m_stream;
    readonly byte[]? m_byte;

    public JGameStream(Stream? stream) => m_stream = stream;

    /// <summary>Uses a new buffer of this size, which doesn't grow.</summary>
    public JGameStream(int size) : this(NewByte(size)) { }

    /// <summary>Uses the caller's array, without copying it.</summary>
    public JGameStream(byte[] bytes)
    {
        m_byte = bytes;
        m_stream = new MemoryStream(bytes);
    }

    public static byte[] NewByte(int length) => new byte[length];

    public Stream? GetStream() => m_stream;

    public byte[]? GetBuffer() => m_byte;

    public void Close() => m_stream?.Close();

    /// <summary>Does nothing for an offset at or beyond the end.</summary>
    public void Seek(int offset)
    {
        if (offset < m_stream?.Length) m_stream.Position = offset;
    }

    public long Lenght() => m_stream?.Length ?? 0;

    public long GetOffset() => m_stream?.Position ?? 0;

    public long GetRest() => m_stream?.Length - m_stream?.Position ?? -1;

    /// <summary>Rewinds the stream and fills its buffer, if it has one, with zeros.</summary>
    public void Reset()
    {
        m_stream?.Position = 0;
        m_byte.AsSpan().Clear();
    }

    public int Read(byte[]? bytes) => bytes == null ? -1 : Fill(bytes);

    public int ReadByte(out byte value) => ReadNumber(out value);
    public int ReadUShort(out ushort value) => ReadNumber(out value);
    public int ReadInt(out int value) => ReadNumber(out value);
    public int ReadUInt(out uint value) => ReadNumber(out value);
    public int ReadLong(out long value) => ReadNumber(out value);

    public int ReadFloat(out float value)
    {
        var count = ReadInt(out var bits);
        value = BitConverter.Int32BitsToSingle(bits);
        return count;
    }

    public int ReadDouble(out double value)
    {
        var count = ReadLong(out var bits);
        value = BitConverter.Int64BitsToDouble(bits);
        return count;
    }

    public int ReadBool(out bool value)
    {
        var count = ReadByte(out var number);
        value = number != 0;
        return count;
    }

    public ushort ReadUShort() => ReadNumber<ushort>();
    public int ReadInt() => ReadNumber<int>();
    public uint ReadUInt() => ReadNumber<uint>();
    public long ReadLong() => m_stream == null ? -1 : ReadNumber<long>();
    public ulong ReadULong() => ReadNumber<ulong>();
    public float ReadFloat() => BitConverter.Int32BitsToSingle(ReadInt());
    public bool ReadBool() => ReadNumber<byte>() != 0;

    /// <summary>Reads a long, and returns null if it is -1.</summary>
    public long? ReadNullableLong() => ReadLong() is var value and not -1 ? value : null;

    // The methods that read several floats return the byte count of the last one only.

    public int ReadVector2(out float x, out float y)
    {
        x = ReadFloat();
        return ReadFloat(out y);
    }

    public int ReadVector3(out float x, out float y, out float z)
    {
        x = ReadFloat();
        return ReadVector2(out y, out z);
    }

    public int ReadFloat4(out float x, out float y, out float z, out float w)
    {
        x = ReadFloat();
        return ReadVector3(out y, out z, out w);
    }

    public int ReadVector2(out Vector2 value) => ReadVector2(out value.X, out value.Y);
    public int ReadVector3(out Vector3 value) => ReadVector3(out value.X, out value.Y, out value.Z);
    public void ReadVector4(out Vector4 value) => ReadFloat4(out value.X, out value.Y, out value.Z, out value.W);
    public void ReadQuaternion(out Quaternion value) => ReadFloat4(out value.X, out value.Y, out value.Z, out value.W);
    public void ReadColor(out Color value) => value = new Color(ReadFloat(), ReadFloat(), ReadFloat(), ReadFloat());

    /// <summary>
    /// Reads a byte count and that much UTF-8. False without a stream, or if the count is missing, negative or beyond the data.
    /// </summary>
    public bool ReadString([NotNullWhen(true)] out string? value)
    {
        value = null;
        if (ReadInt(out var byteCount) != sizeof(int)) return false;
        if (byteCount >= 0 && byteCount <= GetRest()) return ReadString(out value, byteCount);
        Log.Error("fight", $"A text at byte {GetOffset()} of a stream claims {byteCount} bytes, but {GetRest()} are left");
        return false;
    }

    /// <summary>Reads a field of fixed width; bytes beyond the end of the data count as zeros.</summary>
    public bool ReadString([NotNullWhen(true)] out string? value, int byteCount)
    {
        value = null;
        if (m_stream == null || byteCount < 0) return false;
        var bytes = byteCount <= 256 ? stackalloc byte[byteCount] : new byte[byteCount];
        Fill(bytes);
        value = Encoding.UTF8.GetString(bytes);
        return true;
    }

    T ReadNumber<T>() where T : unmanaged, IBinaryInteger<T>
    {
        ReadNumber(out T value);
        return value;
    }

    unsafe int ReadNumber<T>(out T value) where T : unmanaged, IBinaryInteger<T>
    {
        Span<byte> bytes = stackalloc byte[sizeof(T)];
        var count = Fill(bytes);
        value = count == bytes.Length ? T.ReadLittleEndian(bytes, isUnsigned: !T.IsNegative(T.AllBitsSet)) : T.Zero;
        return count;
    }

    int Fill(Span<byte> bytes) => m_stream?.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false) ?? -1;
}
