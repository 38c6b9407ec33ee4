using System.Text.Unicode;

namespace ZorvGame;

/// <summary>A player's name in a start record: 32 bytes of UTF-8, padded with zeros.</summary>
static class NameField
{
    public const int Size = 32;

    /// <summary>A long name is cut at a whole character, so that at least one zero remains.</summary>
    public static byte[] From(string? name)
    {
        var field = new byte[Size];
        Utf8.FromUtf16(name, field.AsSpan(0, Size - 1), out _, out _);
        return field;
    }

    public static byte[] Read(JGameStream stream)
    {
        var field = new byte[Size];
        stream.Read(field);
        return field;
    }

    public static string ToText(byte[]? field) => StringHelper.GetUTF8StringByBytes(field ?? []);
}
