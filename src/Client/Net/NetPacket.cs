using System.Buffers;
using System.Buffers.Binary;
using System.Text;
using Client.Common.Timing;
using Client.Diagnostics;

namespace Client.Net;

/// <summary>The bytes of one frame. Numbers are big-endian. Belongs to one thread at a time.</summary>
sealed class NetPacket
{
    const int HeaderLength = 17;
    const int ShortestFrame = 18, LongestFrame = 1_048_576;

    const int UsualSize = 8192;

    readonly byte[] _own = new byte[UsualSize];
    byte[] m_buffer;                             // its own, or a larger one that is only lent
    int m_planTotalSize;                         // of the frame that is coming in, 0 until its header is there
    int m_dataLength;
    int m_writedIndex;
    int m_readIndex;
    long m_complete_time;

    public NetPacket() => m_buffer = _own;

    public byte[] DataBuffer => m_buffer;
    public int DataLength => m_dataLength;

    /// <summary>When the frame was complete, on the device's clock, in milliseconds since 1970.</summary>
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

    /// <summary>Makes the packet as good as new. Old bytes stay behind the indexes.</summary>
    public void Reset()
    {
        if (m_buffer != _own) ArrayPool<byte>.Shared.Return(m_buffer);
        m_buffer = _own;
        m_planTotalSize = m_dataLength = m_writedIndex = m_readIndex = 0;
        m_complete_time = 0;
    }

    /// <summary>Takes what belongs to the frame, and tells how much. False for a frame of an impossible length.</summary>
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
        int rest = Math.Min(m_planTotalSize - m_dataLength, length - written);
        WriteBytes(data, index + written, rest);
        written += rest;
        if (IsRecvComplete()) m_complete_time = TimerManager.AccUnixTime;
        return true;
    }

    /// <summary>Room for what the frame still lacks. Whoever fills it tells with Filled how much.</summary>
    public Memory<byte> Missing => m_buffer.AsMemory(m_dataLength, Math.Max(0, m_planTotalSize - m_dataLength));

    public void Filled(int count)
    {
        m_dataLength = m_writedIndex += count;
        if (IsRecvComplete()) m_complete_time = TimerManager.AccUnixTime;
    }

    public bool IsRecvComplete() => m_planTotalSize >= 1 && m_dataLength >= m_planTotalSize;

    void Reserve(int size)
    {
        if (size <= m_buffer.Length) return;
        byte[] larger = ArrayPool<byte>.Shared.Rent(size);
        m_buffer.AsSpan(0, m_dataLength).CopyTo(larger);
        if (m_buffer != _own) ArrayPool<byte>.Shared.Return(m_buffer);
        m_buffer = larger;
    }

    // ---- writing

    /// <summary>Room for that many bytes at the write index, which moves behind them.</summary>
    Span<byte> Next(int count)
    {
        Reserve(m_writedIndex + count);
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

    /// <summary>UTF-8, without its length.</summary>
    public void WriteString(string value) => Encoding.UTF8.GetBytes(value, Next(Encoding.UTF8.GetByteCount(value)));

    // ---- reading

    /// <summary>The next bytes, or none, and a line in the log, when there aren't so many.</summary>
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

    public string? ReadString(int count) => Take(count, "string") is var bytes && bytes.Length == count ? Encoding.UTF8.GetString(bytes) : null;

    /// <summary>Two digits and a blank for each byte.</summary>
    public static string Bytes2HexStr(byte[] bytes, int index, int length)
    {
        var text = new StringBuilder(length * 3);
        for (int at = index; at < index + length; at++) text.Append($"{bytes[at]:X2} ");
        return text.ToString();
    }

    public override string ToString() => Bytes2HexStr(m_buffer, 0, m_dataLength);
}
