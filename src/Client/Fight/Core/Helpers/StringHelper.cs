using System.Security.Cryptography;
using System.Text;

namespace ZorvGame;

/// <summary>Conversions between texts and bytes, and the sizes of values in a <see cref="JGameStream"/>.</summary>
static class StringHelper
{
    public const int s_ByteSize = 1, s_BoolSize = 1, s_CharSize = 1, s_ShortSize = 2, s_IntSize = 4, s_UIntSize = 4, s_LongSize = 8;
    public const int s_FloatSize = 4, s_Float2Size = 8, s_Float3Size = 12, s_Float4Size = 16, s_DoubleSize = 8;

    /// <summary>Removes every character whose flag is set.</summary>
    public static void Strip(ref string text, bool carriageReturn, bool tab, bool space, bool lineFeed, bool lessThan,
        bool greaterThan, bool quote)
    {
        ReadOnlySpan<(bool IsWanted, string Character)> removals =
            [(carriageReturn, "\r"), (tab, "\t"), (space, " "), (lineFeed, "\n"), (lessThan, "<"), (greaterThan, ">"), (quote, "\"")];
        foreach (var (isWanted, character) in removals)
            if (isWanted) text = text.Replace(character, "");
    }

    /// <summary>
    /// Turns a path into lower case with backslashes. One without a dot after its first character is a folder and ends in a backslash.
    /// </summary>
    public static void StandardPath(ref string path)
    {
        path = path.Replace("//", "\\").Replace('/', '\\').ToLowerInvariant();
        if (!path.EndsWith('\\') && path.LastIndexOf('.') < 1) path += '\\';
    }

    public static string GetUnicodeStringByBytes(byte[] bytes) => Encoding.Unicode.GetString(bytes);

    /// <summary>Decodes the bytes up to the first zero byte.</summary>
    public static string GetUTF8StringByBytes(byte[] bytes) => GetString(Encoding.UTF8.GetString(bytes));

    /// <summary>The text before its first NUL.</summary>
    public static string GetString(string text) => text.IndexOf('\0') is >= 0 and var end ? text[..end] : text;

    /// <summary>The UTF-8 bytes of the trimmed text.</summary>
    public static byte[] GetBytesByStr(string? text) => Encoding.UTF8.GetBytes(text?.Trim() ?? "");

    public static void GetBytesByBytes(byte[] destination, byte[] source) => source.CopyTo(destination, 0);

    public static byte[] GetMD5(byte[] bytes) => MD5.HashData(bytes);

    public static byte[] GetMD5(string text) => GetMD5(Encoding.UTF8.GetBytes(text));
}
