using System.Diagnostics.CodeAnalysis;
using System.IO.Compression;
using System.Text;

namespace Protocol.Ciphers;

/// <summary>zlib compression with reusable work buffers. Thread-safe. Damaged data throws InvalidDataException.</summary>
public static class CryptCompressFileTool
{
    /// <summary>
    /// The most bytes that one input may decompress to. A megabyte from outside could otherwise take a gigabyte of memory.
    /// </summary>
    internal const int LongestInflated = 1 << 26;

    const int WorkSize = 1 << 20;

    static readonly Lock lock1Obj = new();
    static readonly Lock lock2Obj = new();
    static readonly byte[] TempLargeByte = new byte[WorkSize];
    static readonly byte[] TempLargeByte2 = new byte[WorkSize];

    /// <summary>The compressed form of no bytes. ZLibStream writes nothing for them, which no reader accepts.</summary>
    static ReadOnlySpan<byte> EmptyStream => [0x78, 0x9C, 3, 0, 0, 0, 0, 1];

    /// <summary>
    /// Compresses and returns the compressed length. outByte is reused if it is large enough and replaced otherwise, and may be the input
    /// array. A negative length means the whole input.
    /// </summary>
    public static int CompressByte(byte[] rawByte, [NotNull] ref byte[]? outByte, int rawByteLen = -1)
    {
        if (rawByteLen < 0) rawByteLen = rawByte.Length;
        if (rawByteLen == 0) return Deliver(EmptyStream, ref outByte);
        lock (lock1Obj)
        {
            var work = new MemoryStream(TempLargeByte);
            work.SetLength(0);
            using (var zlib = new ZLibStream(work, CompressionLevel.Optimal, leaveOpen: true)) zlib.Write(rawByte, 0, rawByteLen);
            return Deliver(TempLargeByte.AsSpan(0, (int)work.Length), ref outByte);
        }
    }

    /// <summary>
    /// Decompresses and returns the number of bytes written. Output that doesn't fit into a given outByte is dropped. If outByte is null, a
    /// new array takes up to 1 MiB. Only a length of -1 means the whole input.
    /// </summary>
    public static int GetDecompressByte(byte[] inByte, [NotNull] ref byte[]? outByte, int inByteLen = -1)
    {
        using var zlib = Open(inByte, inByteLen);
        if (outByte != null)
        {
            var count = zlib.ReadAtLeast(outByte, outByte.Length, throwOnEndOfStream: false);
            // Read to the end, or the trailing checksum would not be verified.
            zlib.CopyTo(Stream.Null);
            if (count < outByte.Length) outByte[count] = 0;
            return count;
        }
        lock (lock1Obj)
        {
            var work = new MemoryStream(TempLargeByte);
            work.SetLength(0);
            zlib.CopyTo(work);
            return Deliver(TempLargeByte.AsSpan(0, (int)work.Length), ref outByte);
        }
    }

    public static string GetDecompressStr(byte[] inByte, int inByteLen = -1)
    {
        lock (lock2Obj)
        {
            var text = TempLargeByte2;
            var count = Inflate(inByte, inByteLen, ref text);
            return Encoding.UTF8.GetString(text, 0, count).TrimEnd('\0');
        }
    }

    /// <summary>Decompresses everything, growing the output array as needed. Throws InvalidDataException beyond `most` bytes.</summary>
    internal static int Inflate(byte[] input, int length, ref byte[] output, int start = 0, int most = LongestInflated)
    {
        using var zlib = Open(input, length, start);
        var count = 0;
        while (true)
        {
            if (count == Math.Min(output.Length, most))
            {
                var next = zlib.ReadByte();
                if (next < 0) break;
                if (count == most) throw new InvalidDataException($"More than {most} bytes are packed in {input.Length}");
                Array.Resize(ref output, Math.Max(4096, count * 2));
                output[count++] = (byte)next;
            }
            var read = zlib.Read(output, count, Math.Min(output.Length, most) - count);
            if (read == 0) break;
            count += read;
        }
        if (count < output.Length) output[count] = 0;
        return count;
    }

    static ZLibStream Open(byte[] input, int length, int start = 0)
    {
        const int NeedsDictionary = 0x20;        // a flag in the header's second byte, for which ZLibStream would throw an IOException
        var packed = new MemoryStream(input, start, length == -1 ? input.Length : length, writable: false);
        if (packed.Length > 1 && (input[start + 1] & NeedsDictionary) != 0)
            throw new InvalidDataException("The data asks for a preset dictionary.");
        return new ZLibStream(packed, CompressionMode.Decompress);
    }

    static int Deliver(ReadOnlySpan<byte> result, [NotNull] ref byte[]? output)
    {
        if (output == null || output.Length < result.Length) output = new byte[result.Length];
        result.CopyTo(output);
        // Add a zero terminator, which callers may rely on.
        if (result.Length < output.Length) output[result.Length] = 0;
        return result.Length;
    }
}
