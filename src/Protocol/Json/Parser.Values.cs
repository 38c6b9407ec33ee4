using System.Buffers;
using System.Globalization;
using System.Text;

namespace TinyJSON;

partial struct Parser
{
    /// <summary>
    /// Parses an integer as the first of UINT, INT (from -2147483647) and LONG that fits. Larger values saturate at ±long.MaxValue.
    /// </summary>
    static Node ToInteger(ReadOnlySpan<byte> text)
    {
        var negative = text[0] == '-';
        if (!long.TryParse(text, CultureInfo.InvariantCulture, out var value)) value = negative ? -long.MaxValue : long.MaxValue;
        if (negative) return value >= -int.MaxValue ? Node.NewInt((int)value) : Node.NewLong(value);
        return value <= uint.MaxValue ? Node.NewUInt((uint)value) : Node.NewLong(value);
    }

    /// <summary>Adding 0 turns -0 into 0.</summary>
    static Node ToFloat(ReadOnlySpan<byte> text) => Node.NewNumber(double.Parse(text, CultureInfo.InvariantCulture) + 0.0);

    /// <summary>Decodes a string token. Grammar has already validated its escapes.</summary>
    static string ToText(ReadOnlySpan<byte> escaped)
    {
        if (!escaped.Contains((byte)'\\')) return Encoding.UTF8.GetString(escaped);
        var buffer = ArrayPool<byte>.Shared.Rent(escaped.Length);   // unescaping never makes the text longer
        var used = 0;
        while (escaped.IndexOf((byte)'\\') is var plain and >= 0)
        {
            escaped[..plain].CopyTo(buffer.AsSpan(used));
            used += plain;
            escaped = escaped[plain..];
            used += Unescape(ref escaped).EncodeToUtf8(buffer.AsSpan(used));
        }
        escaped.CopyTo(buffer.AsSpan(used));
        var text = Encoding.UTF8.GetString(buffer, 0, used + escaped.Length);
        ArrayPool<byte>.Shared.Return(buffer);
        return text;
    }

    /// <summary>Consumes one escape sequence, or two that form a surrogate pair. A lone surrogate becomes U+FFFD.</summary>
    static Rune Unescape(ref ReadOnlySpan<byte> text)
    {
        var c = (char)text[1];
        if (c != 'u')
        {
            text = text[2..];
            return new Rune(c switch { 'b' => '\b', 'f' => '\f', 'n' => '\n', 'r' => '\r', 't' => '\t', _ => c });
        }
        var unit = HexUnit(text);
        text = text[6..];
        if (Rune.TryCreate(unit, out var rune)) return rune;
        if (!text.StartsWith("\\u"u8) || !Rune.TryCreate(unit, HexUnit(text), out rune)) return Rune.ReplacementChar;
        text = text[6..];
        return rune;
    }

    static char HexUnit(ReadOnlySpan<byte> escape) =>
        (char)ushort.Parse(escape[2..6], NumberStyles.HexNumber, CultureInfo.InvariantCulture);
}
