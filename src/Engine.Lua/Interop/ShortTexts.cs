using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine.Lua.Interop;

/// <summary>
/// A cache of the short strings that scripts pass, so that a call repeated with the same path allocates nothing. The
/// address of a Lua string only chooses two neighbouring slots; the contents decide a hit. So stale entries are harmless,
/// and all threads can share the cache.
/// </summary>
static unsafe class ShortTexts
{
    const int LongestInBytes = 128, SlotBits = 12;

    static readonly string?[] s_texts = new string?[1 << SlotBits];

    public static string Decode(ReadOnlySpan<byte> bytes)
    {
        if (bytes.Length is 0 or > LongestInBytes) return Encoding.UTF8.GetString(bytes);
        var address = (ulong)Unsafe.AsPointer(ref MemoryMarshal.GetReference(bytes));
        var slot = (int)(address * 0x9E3779B97F4A7C15 >> 64 - SlotBits) & ~1;
        return s_texts[slot] is { } text && Ascii.Equals(bytes, text) ? text : DecodeSlowly(bytes, slot);
    }

    static string DecodeSlowly(ReadOnlySpan<byte> bytes, int slot)
    {
        Span<char> buffer = stackalloc char[LongestInBytes];
        var chars = buffer[..Encoding.UTF8.GetChars(bytes, buffer)];
        foreach (var text in s_texts.AsSpan(slot, 2))
            if (text != null && chars.SequenceEqual(text)) return text;
        s_texts[slot + 1] = s_texts[slot];
        var made = new string(chars);
        s_texts[slot] = made;
        return made;
    }
}
