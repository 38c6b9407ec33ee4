using System.Buffers;
using System.Text;

namespace Client.Script;

/// <summary>Helpers that build JSON text in a StringBuilder. Each call appends one member and a comma.</summary>
static partial class ZVUtil
{
    /// <summary>The escape letter for each ASCII character: 'u' means a \u escape, and '#' means that no escape is needed.</summary>
    static readonly char[] escapes = MakeEscapes();

    static readonly SearchValues<char> s_escaped =
        SearchValues.Create([.. Enumerable.Range(0, 32).Select(static code => (char)code), '"', '\\']);

    static char[] MakeEscapes()
    {
        var table = new char[128];
        Array.Fill(table, 'u', 0, 32);
        Array.Fill(table, '#', 32, 96);
        table['\b'] = 'b';
        table['\t'] = 't';
        table['\n'] = 'n';
        table['\f'] = 'f';
        table['\r'] = 'r';
        table['"'] = '"';
        table['\\'] = '\\';
        return table;
    }

    /// <summary>Appends key and value without escaping them.</summary>
    public static void AddJsonString(StringBuilder builder, string key, string? value) => builder.Append($"\"{key}\":\"{value}\",");

    public static void AddJsonInt(StringBuilder builder, string key, int value) => AddJsonLong(builder, key, value);

    public static void AddJsonLong(StringBuilder builder, string key, long value) => builder.Append($"\"{key}\":{value},");

    public static void AddJsonFloat(StringBuilder builder, string key, float value) => builder.Append($"\"{key}\":{value},");

    public static void AddJsonBool(StringBuilder builder, string key, bool value) =>
        builder.Append($"\"{key}\":{(value ? "true" : "false")},");

    /// <summary>Appends a string member, escaping both key and value.</summary>
    public static void AddJsonStringBetter(StringBuilder builder, string key, string value)
    {
        WriteString(builder, key);
        builder.Append(':');
        WriteString(builder, value);
        builder.Append(',');
    }

    public static void WriteString(StringBuilder builder, string text)
    {
        builder.Append('"');
        var plain = text.AsSpan().IndexOfAny(s_escaped) is >= 0 and var first ? first : text.Length;
        builder.Append(text, 0, plain);
        foreach (var character in text.AsSpan(plain))
        {
            var escape = character < escapes.Length ? escapes[character] : '#';
            if (escape == '#') builder.Append(character);
            else if (escape == 'u') builder.Append($"\\u{(int)character:X4}");
            else builder.Append('\\').Append(escape);
        }
        builder.Append('"');
    }
}
