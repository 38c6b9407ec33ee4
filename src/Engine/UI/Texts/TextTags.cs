using System.Globalization;

namespace Engine.UI.Texts;

public enum TextTagKind : byte { Bold, Italic, Size, Color, Quad }

/// <summary>A rich-text tag and its range in the text. Value is the number of a size or quad tag, and 0 in an end tag.</summary>
public record struct TextTag(int Start, int Length, TextTagKind Kind, bool IsEnd, int Value, Color Color)
{
    /// <summary>Whether the tag has its counterpart. Unmatched tags are shown as text.</summary>
    public bool IsMatched { get; set; }
}

/// <summary>Reads the tags of rich text: b, i, size=20, color=#ff8800 or color=orange, and quad size=20, which has no end tag.</summary>
public static class TextTags
{
    const int LongestTag = 100;

    static readonly List<int> s_open = [];
    static readonly int[] s_openOfKind = new int[Enum.GetValues<TextTagKind>().Length];

    /// <summary>Fills the list with the valid, matched tags in text order.</summary>
    public static void Read(string text, List<TextTag> tags)
    {
        tags.Clear();
        s_open.Clear();
        Array.Clear(s_openOfKind);
        for (var at = text.IndexOf('<'); at >= 0;)
        {
            var next = at + 1;
            if (TryRead(text.AsSpan(at, Math.Min(LongestTag, text.Length - at)), out var tag))
            {
                next = at + tag.Length;
                tag.Start = at;
                tag.IsMatched = tag.Kind == TextTagKind.Quad;
                if (tag.IsEnd) tag.IsMatched = Close(tag.Kind, tags);
                else if (!tag.IsMatched)
                {
                    s_open.Add(tags.Count);
                    s_openOfKind[(int)tag.Kind]++;
                }
                tags.Add(tag);
            }
            at = text.IndexOf('<', next);
        }
        tags.RemoveAll(static t => !t.IsMatched);
    }

    /// <summary>Pairs an end tag with the last open tag of its kind. Tags opened in between stay unmatched.</summary>
    static bool Close(TextTagKind kind, List<TextTag> tags)
    {
        if (s_openOfKind[(int)kind] == 0) return false;         // without a search, which would make a text of many such tags slow
        while (true)
        {
            var open = s_open[^1];
            s_open.RemoveAt(s_open.Count - 1);
            s_openOfKind[(int)tags[open].Kind]--;
            if (tags[open].Kind != kind) continue;
            tags[open] = tags[open] with { IsMatched = true };
            return true;
        }
    }

    static bool TryRead(ReadOnlySpan<char> text, out TextTag tag)
    {
        tag = default;
        var end = text.IndexOf('>');
        if (end < 2) return false;
        tag.Length = end + 1;
        text = text[1..end];
        tag.IsEnd = text[0] == '/';
        if (tag.IsEnd) text = text[1..];
        var equals = text.IndexOf('=');
        var name = equals < 0 || tag.IsEnd ? text : text[..equals];
        if (text.StartsWith("quad ")) name = "quad";
        TextTagKind? kind = name switch
        {
            "b" => TextTagKind.Bold,
            "i" => TextTagKind.Italic,
            "size" => TextTagKind.Size,
            "color" => TextTagKind.Color,
            "quad" => TextTagKind.Quad,
            _ => null,
        };
        if (kind == null) return false;
        tag.Kind = kind.Value;
        if (tag.IsEnd) return tag.Kind != TextTagKind.Quad;
        return tag.Kind switch
        {
            TextTagKind.Size => TryReadNumber(text[(equals + 1)..], ref tag),
            TextTagKind.Color => equals > 0 && TryReadColor(text[(equals + 1)..], ref tag),
            TextTagKind.Quad => TryReadQuad(text, ref tag),
            _ => equals < 0,
        };
    }

    static bool TryReadNumber(ReadOnlySpan<char> text, ref TextTag tag)
    {
        if (!int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var value)) return false;
        tag.Value = value;
        return true;
    }

    static bool TryReadColor(ReadOnlySpan<char> text, ref TextTag tag)
    {
        if (!Color.TryParse(text, out var color)) return false;
        tag.Color = color;
        return true;
    }

    /// <summary>Parses "quad material=1 size=27"; only the size is used.</summary>
    static bool TryReadQuad(ReadOnlySpan<char> text, ref TextTag tag)
    {
        foreach (var part in text.Split(' '))
            if (text[part].StartsWith("size=")) return TryReadNumber(text[part]["size=".Length..], ref tag);
        return false;
    }
}
