using System.Text;

namespace TinyJSON;

/// <summary>Interns table keys, so that thousands of rows share one string for each key.</summary>
sealed class KeyCache
{
    const int MaxLength = 32;   // bytes

    readonly string?[] _texts = new string?[1024];

    public string Get(ReadOnlySpan<byte> utf8)
    {
        if (utf8.Length > MaxLength) return Encoding.UTF8.GetString(utf8);
        var hash = (uint)utf8.Length;
        foreach (var c in utf8) hash = hash * 31 + c;
        ref var text = ref _texts[hash % _texts.Length];
        if (text == null || !Ascii.Equals(utf8, text)) text = Encoding.UTF8.GetString(utf8);
        return text;
    }
}
