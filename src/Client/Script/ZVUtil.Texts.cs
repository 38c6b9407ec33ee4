using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text.RegularExpressions;
using Client.Common;
using Client.Resources;
using Engine;
using Engine.Objects;
using Protocol.Ciphers;
using Protocol.Files;

namespace Client.Script;

/// <summary>Texts, digests, ciphers, data files and the clipboard.</summary>
static partial class ZVUtil
{
    // ---- MD5 digests, as 32 lower-case hex digits

    public static string GetMd5(byte[] bytes) => Util.GetMd5(bytes);

    public static byte[] GetMd5Bytes(byte[] bytes) => MD5.HashData(bytes);

    public static string GetFileMd5(string fileName) => Digest(() =>
    {
        using var file = new FileStream(Fence.Reading(fileName), FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        return MD5.HashData(file);
    });

    /// <summary>The digest of the stream from its current position to its end.</summary>
    public static string GetStreamMd5(Stream stream) => Digest(() => MD5.HashData(stream));

    static string Digest(Func<byte[]> read)
    {
        try
        {
            return Convert.ToHexStringLower(read());
        }
        catch (Exception e)
        {
            throw new IOException("GetMD5HashFromFile() fail,error:" + e.Message, e);
        }
    }

    /// <summary>One half of a digest as a number.</summary>
    public static long GetMd5BytesAsLong(byte[] buffer, bool isFirstHalf) =>
        BinaryPrimitives.ReadInt64BigEndian(buffer.AsSpan(isFirstHalf ? 0 : 8));

    // ---- texts

    public static string? EncryptString(string? text) => CryptCompress.EncryptString(text);

    public static string? DecryptString(string? text) => CryptCompress.DecryptString(text);

    public static bool RegexIsMatch(string str, string regex) => Regex.IsMatch(str, regex);

    /// <summary>Removes all surrogate pairs, which includes most emoji.</summary>
    public static string FilterEmoji(string content) => Regex.Replace(content, @"\p{Cs}", "");

    /// <summary>Escapes characters that are invalid in a URL, and keeps its reserved characters such as "/" and "?".</summary>
#pragma warning disable SYSLIB0013 // It is obsolete because it can't escape a URL component. Here the input is a whole URL.
    public static string StringToUri(string value) => Uri.EscapeUriString(value);
#pragma warning restore SYSLIB0013

    public static string GetDragonModelName(int id, int form_stage) => $"dragon_{id}_{form_stage}";

    public static string GetClientActionId(long user_id, long client_seq, long client_offset) =>
        unchecked((user_id << 32) + 4_000_000_000 + client_seq + client_offset).ToString();

    // ---- short values in the names of objects: [3][gold]icon_item

    public static string AddParam(object? val) => Util.AddParam(val);

    public static string AddParamList(object?[]? values) => string.Concat((values ?? []).Select(Util.AddParam));

    public static string[] GetParamList(string? name) => [.. Util.GetParamList(name)];

    public static void RemoveParamList(Transform trans)
    {
        var name = trans.Name;
        int start = name.IndexOf('['), end = name.LastIndexOf(']');
        trans.Name = start >= 0 && start < end ? name.Remove(start, end + 1 - start) : name;
    }

    // ---- data files

    public static byte[]? GetRawStaticFile(string file) => Load.ForceLoadBytes("static_files", file);

    /// <summary>Reads, decrypts and decompresses a static data file. Returns null if it is missing or damaged.</summary>
    public static byte[]? GetStaticFile(string file) => GetRawStaticFile(file) is { } bytes ? Coder.GzipRead(Coder.SetBytes(bytes)) : null;

    // ---- the clipboard

    public static void CopyStr(string text) => SetClipBoard(text);

    public static void SetClipBoard(string text) => Host.Window.Clipboard = text;

    public static string GetClipBoard() => Host.Window.Clipboard;
}
