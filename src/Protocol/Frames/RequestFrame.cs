using System.Buffers.Binary;
using System.Security.Cryptography;
using client_netio_protocol;
using ProtoBuf;
using Protocol.Ciphers;

namespace Protocol.Frames;

/// <summary>
/// What clients send: one ClientRequest. Numbers are big-endian.
///
///  0  length of the frame
///  4  "ZVGP", 0
///  9  random value
/// 13  check value of bytes 4 to 12, 0
/// 18  length from here on, without these 4 bytes
/// 22  "Zorv", 1
/// 27  from here on enciphered: MD5 of the message (16 bytes), the message
/// </summary>
public static class RequestFrame
{
    public const int HeaderLength = 43;

    static readonly RC4Crypto s_cipher = new(Deployment.Current.PacketKey);

    static ReadOnlySpan<byte> Start => "ZVGP\0"u8;
    static ReadOnlySpan<byte> Tag => "Zorv\x01"u8;

    public static byte[] Write(ClientRequest request, uint random)
    {
        using var measured = Serializer.Measure(request);
        var length = (int)measured.Length;
        var frame = new byte[HeaderLength + length];
        measured.Serialize(new MemoryStream(frame, HeaderLength, length));
        MD5.HashData(frame.AsSpan(HeaderLength), frame.AsSpan(27));
        s_cipher.Encode(frame, 27, 16 + length);

        BinaryPrimitives.WriteInt32BigEndian(frame, frame.Length);
        Start.CopyTo(frame.AsSpan(4));
        BinaryPrimitives.WriteUInt32BigEndian(frame.AsSpan(9), random);
        BinaryPrimitives.WriteUInt32BigEndian(frame.AsSpan(13), CheckValue(frame));
        BinaryPrimitives.WriteInt32BigEndian(frame.AsSpan(18), frame.Length - 22);
        Tag.CopyTo(frame.AsSpan(22));
        return frame;
    }

    /// <summary>
    /// Decrypts the frame in place and parses it. An invalid frame throws an InvalidDataException that names the failed check.
    /// </summary>
    public static ClientRequest Read(byte[] frame)
    {
        Check(frame.Length >= HeaderLength && BinaryPrimitives.ReadInt32BigEndian(frame) == frame.Length, "frame length");
        Check(frame.AsSpan(4).StartsWith(Start), "frame start");
        Check(BinaryPrimitives.ReadUInt32BigEndian(frame.AsSpan(13)) == CheckValue(frame), "header check value");
        Check(BinaryPrimitives.ReadInt32BigEndian(frame.AsSpan(18)) == frame.Length - 22, "body length");
        Check(frame.AsSpan(22).StartsWith(Tag), "tag");
        s_cipher.Decode(frame, 27, frame.Length - 27);
        var message = frame.AsMemory(HeaderLength);
        Check(frame.AsSpan(27, 16).SequenceEqual(MD5.HashData(message.Span)), "digest");
        return Serializer.Deserialize<ClientRequest>(message);
    }

    static void Check(bool good, string what)
    {
        if (!good) throw new InvalidDataException($"A request frame has a wrong {what}.");
    }

    /// <summary>
    /// A CRC-32 with the deployment's initial value and no final inversion. It reads the random value little-endian, although that is sent
    /// big-endian.
    /// </summary>
    static uint CheckValue(ReadOnlySpan<byte> frame)
    {
        Span<byte> counted = stackalloc byte[9];
        frame.Slice(4, 9).CopyTo(counted);
        counted[5..].Reverse();
        var register = Deployment.Current.FrameCheckPreset;
        foreach (var value in counted)
        {
            register ^= value;
            for (var bit = 0; bit < 8; bit++) register = register >> 1 ^ (register & 1) * 0xEDB88320;
        }
        return register;
    }
}
