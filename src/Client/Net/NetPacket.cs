using System.Buffers;
using System.Buffers.Binary;
using System.Text;
using Client.Common.Timing;
using Client.Diagnostics;

namespace Client.Net;

/// <summary>The bytes of one network frame. Numbers are big-endian. Only one thread may use a packet at a time.</summary>
sealed class NetPacket
{
    const int HeaderLength = 17;
    const int ShortestFrame = 18, LongestFrame = 1_048_576;

    const int UsualSize = 8192;

    readonly byte[] _own = new byte[UsualSize];
    byte[] m_buffer;                             // _own, or a larger array rented from ArrayPool
    int m_planTotalSize;                         // size of the incoming frame; 0 until its header has arrived
    int m_dataLength;
    int m_writedIndex;
    int m_readIndex;
    long m_complete_time;

    public NetPacket() => m_buffer = _own;

    public byte[] DataBuffer => m_buffer;
    public int DataLength => m_dataLength;

    /// <summary>When the frame was fully received, in Unix milliseconds on the device's clock.</summary>
    public long CompleteTime => m_complete_time;

    public int writeIndex
    {
        get => m_writedIndex;
        set
        {
            if (value < 0 || value > m_buffer.Length) Debuger.LogError("set WriteIndex failed : index out of range");
            else m_writedIndex = value;
        }
    }

    public int readIndex
    {
        get => m_readIndex;
        set
        {
            if (value < 0 || value > m_dataLength) Debuger.LogError("set ReadIndex failed : index out of range");
            else m_readIndex = value;
        }
    }

    /// <summary>Resets the packet for reuse. The buffer's old bytes are not cleared.</summary>
    public void Reset()
    {
        if (m_buffer != _own) ArrayPool<byte>.Shared.Return(m_buffer);
        m_buffer = _own;
        m_planTotalSize = 0;
        m_dataLength = 0;
        m_writedIndex = 0;
        m_readIndex = 0;
        m_complete_time = 0;
    }

    /// <summary>
    /// Copies the bytes that belong to this frame, and reports their count in written. Returns false if the frame's length is invalid.
    /// </summary>
    public bool Recv(byte[]? data, int index, int length, out int written)
    {
        written = 0;
        if (data is not { Length: > 0 } || index < 0 || length <= 0)
        {
            Debuger.LogError("RecvData error : 参数异常");
            return false;
        }
        if (m_dataLength < HeaderLength)
        {
            written = Math.Min(HeaderLength - m_dataLength, length);
            WriteBytes(data, index, written);
            if (m_dataLength < HeaderLength) return true;
            m_planTotalSize = BinaryPrimitives.ReadInt32BigEndian(m_buffer);
            if (m_planTotalSize is < ShortestFrame or > LongestFrame)
            {
                Debuger.LogError($"RecvData error : 解析网络包失败，包长度异常，size={m_planTotalSize}");
                return false;
            }
            Reserve(m_planTotalSize);
        }
        var rest = Math.Min(m_planTotalSize - m_dataLength, length - written);
        WriteBytes(data, index + written, rest);
        written += rest;
        if (IsRecvComplete()) m_complete_time = TimerManager.AccUnixTime;
        return true;
    }

    /// <summary>The buffer space for the rest of the frame. After writing into it, call Filled with the byte count.</summary>
    public Memory<byte> Missing => m_buffer.AsMemory(m_dataLength, Math.Max(0, m_planTotalSize - m_dataLength));

    public void Filled(int count)
    {
        m_writedIndex += count;
        m_dataLength = m_writedIndex;
        if (IsRecvComplete()) m_complete_time = TimerManager.AccUnixTime;
    }

    public bool IsRecvComplete() => m_planTotalSize >= 1 && m_dataLength >= m_planTotalSize;

    void Reserve(int size)
    {
        if (size <= m_buffer.Length) return;
        var larger = ArrayPool<byte>.Shared.Rent(size);
        m_buffer.AsSpan(0, m_dataLength).CopyTo(larger);
        if (m_buffer != _own) ArrayPool<byte>.Shared.Return(m_buffer);
        m_buffer = larger;
    }

    // ---- writing

    /// <summary>Reserves count bytes at the write index and advances the index.</summary>
    Span<byte> Next(int count)
    {
        Reserve(m_writedIndex + count);
        // Skipped bytes still hold an earlier frame.
        if (m_writedIndex > m_dataLength) m_buffer.AsSpan(m_dataLength..m_writedIndex).Clear();
        var room = m_buffer.AsSpan(m_writedIndex, count);
        m_writedIndex += count;
        m_dataLength = Math.Max(m_dataLength, m_writedIndex);
        return room;
    }

    public void WriteByte(byte value) => Next(1)[0] = value;
    public void WriteInt16(short value) => BinaryPrimitives.WriteInt16BigEndian(Next(2), value);
    public void WriteUInt16(ushort value) => BinaryPrimitives.WriteUInt16BigEndian(Next(2), value);
    public void WriteInt32(int value) => BinaryPrimitives.WriteInt32BigEndian(Next(4), value);
    public void WriteUInt32(uint value) => BinaryPrimitives.WriteUInt32BigEndian(Next(4), value);
    public void WriteBytes(byte[] value) => value.CopyTo(Next(value.Length));
    public void WriteBytes(byte[] value, int index, int length) => value.AsSpan(index, length).CopyTo(Next(length));

    /// <summary>Writes the string as UTF-8, with no length prefix.</summary>
    public void WriteString(string value) => Encoding.UTF8.GetBytes(value, Next(Encoding.UTF8.GetByteCount(value)));

    // ---- reading

    /// <summary>Reads count bytes. If fewer are left, it logs an error and returns an empty span.</summary>
    ReadOnlySpan<byte> Take(int count, string what)
    {
        if (count < 0 || count > m_dataLength - m_readIndex)
        {
            Debuger.LogError($"read {what} failed : ou of range");
            return default;
        }
        m_readIndex += count;
        return m_buffer.AsSpan(m_readIndex - count, count);
    }

    public byte ReadByte() => Take(1, "byte") is [var value] ? value : (byte)0;
    public short ReadInt16() => (short)ReadUInt16();
    public ushort ReadUInt16() => Take(2, "int16") is { Length: 2 } bytes ? BinaryPrimitives.ReadUInt16BigEndian(bytes) : (ushort)0;
    public int ReadInt32() => (int)ReadUInt32();
    public uint ReadUInt32() => Take(4, "int32") is { Length: 4 } bytes ? BinaryPrimitives.ReadUInt32BigEndian(bytes) : 0;

    /// <summary>Fills the array from the index on, and returns it.</summary>
    public byte[] ReadBytes(byte[] into, int index, int count)
    {
        Take(count, "bytes").CopyTo(into.AsSpan(index));
        return into;
    }

    public string? ReadString(int count) =>
        Take(count, "string") is var bytes && bytes.Length == count ? Encoding.UTF8.GetString(bytes) : null;

    /// <summary>Formats each byte as two hex digits and a space.</summary>
    public static string Bytes2HexStr(byte[] bytes, int index, int length)
    {
        var text = new StringBuilder(length * 3);
        for (var at = index; at < index + length; at++) text.Append($"{bytes[at]:X2} ");
        return text.ToString();
    }

    public override string ToString() => Bytes2HexStr(m_buffer, 0, m_dataLength);
}
