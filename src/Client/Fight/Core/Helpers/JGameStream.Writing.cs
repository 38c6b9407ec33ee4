/*
 * Puts values into the stream in little-endian order, the form that the Read methods expect.
 * Integers go straight to WriteNumber; floats and doubles first become the integer with the same
 * bits, and vectors, quaternions and colors become a run of floats. Each write continues at the
 * stream's position, so values must be read back in the order they were written. Without a stream,
 * nothing is written.
 */
using System.Numerics;
using System.Text;
using Engine;

namespace ZorvGame;

sealed partial class JGameStream
{
    /// <summary>
    /// A null array becomes an empty span, so it writes nothing.
    /// </summary>
    public void Write(byte[]? bytes) => m_stream?.Write(bytes.AsSpan());

    public void Write(byte[]? bytes, int length)
    {
        if (bytes != null) m_stream?.Write(bytes, 0, length);
    }

    public void WriteByte(byte value) => WriteNumber(value);
    public void WriteUShort(ushort value) => WriteNumber(value);
    public void WriteInt(int value) => WriteNumber(value);
    public void WriteUInt(uint value) => WriteNumber(value);
    public void WriteLong(long value) => WriteNumber(value);
    public void WriteULong(ulong value) => WriteNumber(value);
    /// <summary>
    /// Keeps the exact bits: 1f is 0x3F800000 and is written as 00 00 80 3F.
    /// </summary>
    public void WriteFloat(float value) => WriteInt(BitConverter.SingleToInt32Bits(value));
    public void WriteDouble(double value) => WriteLong(BitConverter.DoubleToInt64Bits(value));
    public void WriteBool(bool value) => WriteByte(value ? (byte)1 : (byte)0);

    public void WriteVector2(float x, float y) => WriteFloats(x, y);
    public void WriteVector2(Vector2 value) => WriteFloats(value.X, value.Y);
    public void WriteVector3(float x, float y, float z) => WriteFloats(x, y, z);
    public void WriteVector3(Vector3 value) => WriteFloats(value.X, value.Y, value.Z);
    public void WriteFloat4(float x, float y, float z, float w) => WriteFloats(x, y, z, w);
    public void WriteVector4(Vector4 value) => WriteFloats(value.X, value.Y, value.Z, value.W);
    public void WriteQuaternion(Quaternion value) => WriteFloats(value.X, value.Y, value.Z, value.W);
    public void WriteColor(Color value) => WriteFloats(value.R, value.G, value.B, value.A);

    /// <summary>Writes a byte count and the UTF-8 bytes; null is written as the empty text. False without a stream.</summary>
    public bool WriteString(string? value)
    {
        var bytes = Encoding.UTF8.GetBytes(value ?? "");
        // The prefix counts bytes, not characters: "é" gives the count 2 and then C3 A9, six bytes
        // in all.
        WriteInt(bytes.Length);
        Write(bytes);
        return m_stream != null;
    }

    /// <summary>The number of bytes that WriteString takes for this text.</summary>
    public static int StringInFileSize(string? value) => sizeof(int) + Encoding.UTF8.GetByteCount(value ?? "");

    void WriteFloats(params ReadOnlySpan<float> values)
    {
        foreach (var value in values) WriteFloat(value);
    }

    /// <summary>
    /// The size of T sets the width, so the caller's parameter type decides the layout: the ushort
    /// 258 is written as 02 01, the int 258 as 02 01 00 00.
    /// </summary>
    unsafe void WriteNumber<T>(T value) where T : unmanaged, IBinaryInteger<T>
    {
        Span<byte> bytes = stackalloc byte[sizeof(T)];
        value.TryWriteLittleEndian(bytes, out _);
        m_stream?.Write(bytes);
    }
}
