using System.Buffers;
using System.Globalization;
using System.Text;

namespace TinyJSON;

/// <summary>Builds compact JSON text.</summary>
class Writer(bool escape)
{
    const int KeptCapacity = 1 << 16;   // characters; Reset drops a larger buffer

    static readonly SearchValues<char> s_special = SearchValues.Create([.. Enumerable.Range(0, 32).Select(code => (char)code), '"', '\\']);
    static readonly SearchValues<char> s_plainAscii =
        SearchValues.Create([.. Enumerable.Range(32, 96).Select(code => (char)code).Except("\"\\")]);

    protected StringBuilder stream = new();

    public override string ToString() => stream.ToString();

    public virtual void Reset()
    {
        if (stream.Capacity > KeptCapacity) stream = new StringBuilder();
        else stream.Clear();
    }

    public void WriteNull() => stream.Append("null");
    public void WriteBool(bool value) => stream.Append(value ? "true" : "false");
    public void WriteInt(int value) => stream.Append(value);
    public void WriteLong(long value) => stream.Append(value);
    public void WriteULong(ulong value) => stream.Append(value);
    public void WriteUInt(uint value) => stream.Append(value);

    /// <summary>Writes up to 15 significant digits. NaN and infinities, which JSON lacks, become null.</summary>
    public void WriteNumber(double value)
    {
        if (!double.IsFinite(value)) WriteNull();
        else stream.Append(CultureInfo.InvariantCulture, $"{value + 0.0:G15}");   // adding 0 turns -0 into 0
    }

    public void WriteString(string value) => AppendString(stream, value, escape);

    public virtual void WriteNewArray(int count) => stream.Append('[');
    public virtual void WriteCloseArray(int count) => stream.Append(']');
    public virtual void WriteNewTable(int count) => stream.Append('{');
    public virtual void WriteCloseTable(int count) => stream.Append('}');

    public virtual void WriteTableKey(string key)
    {
        WriteString(key);
        stream.Append(':');
    }

    public virtual void WriteIndent() { }
    public void WriteComma() => stream.Append(',');

    /// <summary>Appends the text in quotation marks. With escape, characters above U+007F are written as \u codes.</summary>
    static void AppendString(StringBuilder to, ReadOnlySpan<char> text, bool escape)
    {
        to.Append('"');
        while (true)
        {
            var plain = escape ? text.IndexOfAnyExcept(s_plainAscii) : text.IndexOfAny(s_special);
            if (plain < 0) break;
            to.Append(text[..plain]);
            var c = text[plain];
            text = text[(plain + 1)..];
            switch (c)
            {
                case '\b': to.Append("\\b"); break;
                case '\t': to.Append("\\t"); break;
                case '\n': to.Append("\\n"); break;
                case '\f': to.Append("\\f"); break;
                case '\r': to.Append("\\r"); break;
                case '"' or '\\': to.Append('\\').Append(c); break;
                default: to.Append(CultureInfo.InvariantCulture, $"\\u{(int)c:X4}"); break;
            }
        }
        to.Append(text).Append('"');
    }
}
