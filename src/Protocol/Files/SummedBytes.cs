using System.IO.Hashing;

namespace Protocol.Files;

/// <summary>Content with its CRC in front, so that a reader can tell whether it was damaged.</summary>
public static class SummedBytes
{
    const int SumLength = 4;

    public static byte[] Wrap(ReadOnlySpan<byte> content) => [.. Crc32.Hash(content), .. content];

    /// <summary>The content, or null if it doesn't match its sum.</summary>
    public static byte[]? Unwrap(ReadOnlySpan<byte> bytes) =>
        bytes.Length >= SumLength && bytes.StartsWith(Crc32.Hash(bytes[SumLength..])) ? bytes[SumLength..].ToArray() : null;
}
