using System.Text;
using Client.UI.Widgets.Texts.Emoji;
using Engine.UI.Texts;

namespace Client.UI.Widgets.Texts;

/// <summary>
/// Turns a raw text into the one that the engine lays out: emoji become quad tags, and underline tags are taken out.
/// It records where both were. Main thread only.
/// </summary>
sealed class ProcessedText
{
    public const string UnderlineStart = "<u>", UnderlineEnd = "</u>";

    /// <summary>An emoji's side, in font sizes.</summary>
    const float IMG_SCALE = 1.1f;

    static readonly StringBuilder processTextBuilder = new();
    static readonly Stack<int> sortUnderlineStack = [];
    static readonly List<TextTag> s_tags = [];
    static readonly Dictionary<int, string> s_quadTags = [];

    (string Raw, AtlasIndexAsset? Index, int FontSize, UnderlineMode Underlines) _input = ("", null, 0, default);

    public string Text { get; private set; } = "";

    public List<TextImgInfo> Images { get; } = [];

    /// <summary>In text order and without overlaps. They are split at colour tags.</summary>
    public List<UnderLineInfo> Underlines { get; } = [];

    public static string QuadTag(int fontSize)
    {
        if (s_quadTags.TryGetValue(fontSize, out var known)) return known;
        var tag = $"<quad material=1 size={(int)MathF.Ceiling(fontSize * IMG_SCALE - 0.001f)}>";
        s_quadTags[fontSize] = tag;
        return tag;
    }

    /// <summary>
    /// Returns the laid-out text. The same input costs nothing, and a text without emoji and underlines allocates nothing.
    /// </summary>
    public string ProcessText_Quad(string raw, AtlasIndexAsset? index, int fontSize, UnderlineMode underlines)
    {
        if (_input == (raw, index, fontSize, underlines)) return Text;
        _input = (raw, index, fontSize, underlines);
        Images.Clear();
        Underlines.Clear();

        var next = index?.SearchFrame(raw, 0);
        var readsTags = underlines == UnderlineMode.Tags && raw.Contains("u>", StringComparison.Ordinal);
        Text = next is null && !readsTags ? raw : Build(raw, next, readsTags);

        if (underlines == UnderlineMode.Full && Text != "") Underlines.Add(new UnderLineInfo(0, Text.Length));
        if (Underlines.Count > 0) ColourUnderline();
        return Text;
    }

    string Build(string raw, ImageTreeSearchResult? next, bool readsTags)
    {
        var text = processTextBuilder.Clear();
        var start = 0;
        sortUnderlineStack.Clear();
        while (true)
        {
            var piece = raw.AsSpan(start, (next?.index ?? raw.Length) - start);
            if (readsTags) CollectUnderline(piece, text);
            else text.Append(piece);
            if (next is not { } emoji) return text.ToString();

            var tag = QuadTag(_input.FontSize);
            Images.Add(new TextImgInfo(emoji.frame, text.Length, tag.Length));
            text.Append(tag);
            start = emoji.index + emoji.len;
            next = _input.Index!.SearchFrame(raw, start);
        }
    }

    /// <summary>Appends a piece without its underline tags. A tag that has no partner is dropped.</summary>
    void CollectUnderline(ReadOnlySpan<char> piece, StringBuilder text)
    {
        while (piece.IndexOf('<') is >= 0 and var at)
        {
            text.Append(piece[..at]);
            piece = piece[at..];
            if (piece.StartsWith(UnderlineStart))
            {
                sortUnderlineStack.Push(text.Length);
                piece = piece[UnderlineStart.Length..];
            }
            else if (piece.StartsWith(UnderlineEnd))
            {
                if (sortUnderlineStack.TryPop(out var start)) SortUnderline(start, text.Length);
                piece = piece[UnderlineEnd.Length..];
            }
            else
            {
                text.Append('<');
                piece = piece[1..];
            }
        }
        text.Append(piece);
    }

    /// <summary>Adds a span, in place of those inside it. Neighbours stay apart: they are two links.</summary>
    void SortUnderline(int start, int end)
    {
        if (start == end) return;
        while (Underlines.Count > 0 && Underlines[^1].endIdx > start)
        {
            start = Math.Min(start, Underlines[^1].startIdx);
            Underlines.RemoveAt(Underlines.Count - 1);
        }
        Underlines.Add(new UnderLineInfo(start, end));
    }

    /// <summary>Splits the spans where a colour begins or ends.</summary>
    void ColourUnderline()
    {
        if (!Text.Contains("</color>", StringComparison.Ordinal)) return;
        TextTags.Read(Text, s_tags);
        var span = 0;
        foreach (var tag in s_tags)
        {
            while (span < Underlines.Count && Underlines[span].endIdx <= tag.Start) span++;
            if (span == Underlines.Count) return;
            if (tag.Kind != TextTagKind.Color || tag.Start <= Underlines[span].startIdx) continue;
            Underlines.Insert(span + 1, Underlines[span] with { startIdx = tag.Start });
            Underlines[span] = Underlines[span] with { endIdx = tag.Start };
        }
    }
}
