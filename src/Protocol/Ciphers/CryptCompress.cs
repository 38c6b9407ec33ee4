using System.Buffers;
using System.Buffers.Binary;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Protocol.Ciphers;

/// <summary>
/// Converts short texts to printable cipher text and back: zlib, then the RC4 variant with the string key, then Base64. Empty
/// input gives null and 0. Thread-safe.
/// </summary>
public static class CryptCompress
{
    const int LongestText = 1 << 20;                // bytes of UTF-8
    const string CheckName = "&md5str=";

    static readonly CryptCompressRC4 _rc4 = Keyed();

    /// <summary>Encrypts a text after trimming its trailing white space.</summary>
    public static string? EncryptString(string? inString)
    {
        EncryptContent(inString?.TrimEnd(), out var result);
        return result;
    }

    public static string? DecryptString(string? inString)
    {
        DecryptContent(inString?.TrimEnd(), out var result);
        return result;
    }

    /// <summary>Encrypts a text and always returns 0. Throws if the text exceeds 1 MiB.</summary>
    public static int EncryptContent(string? inContent, out string? outContent)
    {
        outContent = null;
        if (string.IsNullOrEmpty(inContent)) return 0;
        var length = Encoding.UTF8.GetByteCount(inContent);
        if (length > LongestText)
            throw new ArgumentException($"A text of {length} bytes is too long to encipher: {LongestText} is the most.");

        var rented = ArrayPool<byte>.Shared.Rent(length);
        try
        {
            Encoding.UTF8.GetBytes(inContent, rented);
            var work = rented;
            var count = CryptCompressFileTool.CompressByte(rented, ref work, length);
            _rc4.Encode(work, count);
            outContent = Convert.ToBase64String(work, 0, count);
            return 0;
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(rented);
        }
    }

    /// <summary>Decrypts a text and returns its length. Damaged input throws FormatException or InvalidDataException.</summary>
    public static int DecryptContent(string? inContent, out string? outContent)
    {
        outContent = null;
        if (string.IsNullOrEmpty(inContent)) return 0;
        outContent = CryptCompressFileTool.GetDecompressStr(Decipher(inContent));
        return outContent.Length;
    }

    /// <summary>
    /// Decrypts cipher text given as bytes. Returns the length, or -1 for damaged input. outByte is replaced if it is too small.
    /// </summary>
    public static int DecryptContent(byte[]? inByte, ref byte[]? outByte)
    {
        if (inByte == null || inByte.Length == 0) return 0;
        try
        {
            return Inflate(Decipher(Encoding.UTF8.GetString(inByte)), -1, ref outByte);
        }
        catch (FormatException)
        {
            return -1;
        }
    }

    public static long ZipContent(string? inContent, ref byte[]? outByte) =>
        string.IsNullOrEmpty(inContent) ? 0 : ZipContent(Encoding.UTF8.GetBytes(inContent), ref outByte);

    public static long ZipContent(byte[] inByte, ref byte[]? outByte) => CryptCompressFileTool.CompressByte(inByte, ref outByte);

    /// <summary>
    /// Decompresses the first dataLen bytes (-1 for all). Returns the length, or -1 for damaged input.
    /// outByte is replaced if it is too small.
    /// </summary>
    public static int UnZipContent(byte[]? inByte, ref byte[]? outByte, int dataLen = -1) =>
        inByte == null || inByte.Length == 0 ? 0 : Inflate(inByte, dataLen, ref outByte);

    /// <summary>Signs a query with a check value and enciphers it, uncompressed. Returns the length of the cipher text.</summary>
    public static int EncryptUrl(string? inStr, out string? outStr) => EncryptUrl(inStr, Deployment.Current.UrlSalt, out outStr);

    internal static int EncryptUrl(string? inStr, string salt, out string? outStr)
    {
        outStr = null;
        if (string.IsNullOrEmpty(inStr)) return 0;
        var signed = Encoding.UTF8.GetBytes(inStr + CheckName + Md5(inStr + salt).ToString(CultureInfo.InvariantCulture));
        _rc4.Encode(signed, signed.Length);
        outStr = Convert.ToBase64String(signed);
        return outStr.Length;
    }

    /// <summary>Decrypts a query and removes its check value without verifying it. Verifying is the log collector's job.</summary>
    public static int DecryptUrl(string? encryptedUrl, out string? url)
    {
        url = null;
        if (string.IsNullOrEmpty(encryptedUrl)) return 0;
        var signed = Encoding.UTF8.GetString(Decipher(encryptedUrl));
        var end = signed.IndexOf(CheckName, StringComparison.Ordinal);
        url = end < 0 ? signed : signed[..end];
        return url.Length;
    }

    /// <summary>Decrypts a signed query. Throws a FormatException if its check value is missing or wrong.</summary>
    public static string DecryptChecked(string encryptedUrl)
    {
        var signed = Encoding.UTF8.GetString(Decipher(encryptedUrl));
        var end = signed.LastIndexOf(CheckName, StringComparison.Ordinal);
        if (end >= 0 && signed[(end + CheckName.Length)..] == Md5(signed[..end] + Deployment.Current.UrlSalt)
            .ToString(CultureInfo.InvariantCulture)) return signed[..end];
        throw new FormatException("The check value is wrong.");
    }

    /// <summary>The first 8 bytes of the text's MD5 digest as a number, or 0 for an empty text.</summary>
    public static ulong Md5(string? inContent)
    {
        if (string.IsNullOrEmpty(inContent)) return 0;
        Span<byte> digest = stackalloc byte[MD5.HashSizeInBytes];
        MD5.HashData(Encoding.UTF8.GetBytes(inContent), digest);
        return BinaryPrimitives.ReadUInt64LittleEndian(digest);
    }

    static CryptCompressRC4 Keyed()
    {
        var cipher = new CryptCompressRC4();
        cipher.Init(Deployment.Current.StringKey);
        return cipher;
    }

    static byte[] Decipher(string base64)
    {
        var bytes = FromBase64String(base64);
        _rc4.Decode(bytes, bytes.Length);
        return bytes;
    }

    /// <summary>Decodes Base64 whose "=" padding may be missing.</summary>
    public static byte[] FromBase64String(string rawBase64) => Convert.FromBase64String((rawBase64.Length % 4) switch
    {
        2 => rawBase64 + "==",
        3 => rawBase64 + "=",
        _ => rawBase64,
    });

    static int Inflate(byte[] input, int length, ref byte[]? output)
    {
        try
        {
            var target = output ?? [];
            var count = CryptCompressFileTool.Inflate(input, length, ref target);
            if (output == null) Array.Resize(ref target, count);
            output = target;
            return count;
        }
        catch (InvalidDataException)
        {
            return -1;
        }
    }
}
