using System.Buffers.Binary;
using System.IO.Compression;
using client_netio_protocol;
using ProtoBuf;
using Protocol.Ciphers;

namespace Protocol.Frames;

/// <summary>
/// The frame that game servers send: a 4-byte frame length, 13 bytes that clients ignore, then segments. A segment is a flag byte, a 4-byte
/// length and one ClientResponse, compressed with zlib if bit 0 of the flag is set. Numbers are big-endian.
/// </summary>
public static class AnswerFrame
{
    public const int HeaderLength = 17;

    const int SegmentHeader = 5;

    /// <summary>
    /// The most messages and tables in one frame, counted together. Without a limit, a megabyte of zeros reads as 200,000 pushes.
    /// </summary>
    const int MostItems = 10_000;

    public static byte[] Write(bool compress, params ReadOnlySpan<ClientResponse> answers)
    {
        var frame = new MemoryStream();
        frame.Write(new byte[HeaderLength]);
        foreach (var answer in answers)
        {
            frame.WriteByte(compress ? (byte)1 : (byte)0);
            frame.Write(new byte[4]);
            var start = frame.Length;
            using (var zlib = compress ? new ZLibStream(frame, CompressionLevel.Optimal, leaveOpen: true) : null)
                Serializer.Serialize(zlib ?? (Stream)frame, answer);
            BinaryPrimitives.WriteInt32BigEndian(frame.GetBuffer().AsSpan((int)start - 4), (int)(frame.Length - start));
        }
        BinaryPrimitives.WriteInt32BigEndian(frame.GetBuffer(), (int)frame.Length);
        return frame.ToArray();
    }

    /// <summary>
    /// Adds the frame's messages to the list, ignoring bytes after the frame's end. The messages don't reference the input. Decompression
    /// uses the buffer, and replaces it if it is too small. A damaged segment throws InvalidDataException.
    /// </summary>
    public static void Read(byte[] frame, List<ClientResponse> answers, ref byte[] buffer)
    {
        long end = BinaryPrimitives.ReadUInt32BigEndian(frame);
        int room = CryptCompressFileTool.LongestInflated, items = 0;
        for (long at = HeaderLength; at < end;)
        {
            var segment = frame.AsSpan((int)at);
            long length = BinaryPrimitives.ReadUInt32BigEndian(segment[1..]);
            at += SegmentHeader + length;
            if (at > end) throw new InvalidDataException($"response pacakge lenght error, datalen:{length}, total len:{end}");
            var message = frame.AsMemory((int)(at - length), (int)length);
            if ((segment[0] & 1) != 0)
            {
                var inflated = Inflate(frame, (int)(at - length), (int)length, ref buffer, room);
                room -= inflated;
                message = buffer.AsMemory(0, inflated);
            }
            var answer = Parse(message);
            items += 1 + answer.table_dom_data.Count;
            if (items > MostItems)
                throw new InvalidDataException($"[decode package error]: more than {MostItems} messages and tables in one frame");
            answers.Add(answer);
        }
    }

    static int Inflate(byte[] frame, int start, int length, ref byte[] buffer, int most)
    {
        try
        {
            return CryptCompressFileTool.Inflate(frame, length, ref buffer, start, most);
        }
        catch (InvalidDataException)
        {
            throw new InvalidDataException("[uncompress package error], ret code:-1");
        }
    }

    static ClientResponse Parse(ReadOnlyMemory<byte> message)
    {
        try
        {
            var answer = Serializer.Deserialize<ClientResponse>(message);
            // The serializer doesn't check required fields.
            return answer.table_dom_data.Exists(table => table.table_name == null)
                ? throw new InvalidDataException("a table has no name")
                : answer;
        }
        catch (Exception error)
        {
            throw new InvalidDataException("[decode package error]: deserialize failed," + error.Message, error);
        }
    }
}
