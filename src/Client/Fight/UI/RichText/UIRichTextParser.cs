using System.Globalization;
using System.Text.RegularExpressions;

namespace ZorvGame;

/// <summary>
/// Finds the tags of the fight game's markup. It neither removes nor pairs them, and whatever it doesn't recognise stays text.
/// </summary>
static partial class UIRichTextParser
{
    public const string RTF_FORMAT_image = "<e={0}>", RTF_FORMAT_enter = "<r>";
    public const string RTF_FORMAT_link_start = "<p={0}>", RTF_FORMAT_link_end = "</p>";
    public const string RTF_FORMAT_color_start = "<c={0}>", RTF_FORMAT_color_end = "</c>";
    public const string RTF_FORMAT_fontsize_start = "<s={0}>", RTF_FORMAT_fontsize_end = "</s>";
    public const string RTF_FORMAT_underline_start = "<u>", RTF_FORMAT_underline_end = "</u>";
    public const string RTF_FORMAT_bold_start = "<b>", RTF_FORMAT_bold_end = "</b>";
    public const string RTF_FORMAT_italic_start = "<i>", RTF_FORMAT_italic_end = "</i>";
    public const string RTF_FORMAT_deleteline_start = "<d>", RTF_FORMAT_deleteline_end = "</d>";

    /// <summary>A mask's entry is the tag's kind times this number, plus the tag's length.</summary>
    public const int FIXED_MAX_IMG_ID = 1000;

    /// <summary>The lengths of a whole colour tag with 3, 6 and 12 digits.</summary>
    public const int FIXED_LEN_COLOR_BLOCK_MIN = 7, FIXED_LEN_COLOR_BLOCK = 10, FIXED_LEN_COLOR_MORPH_BLOCK = 16;

    /// <summary>The patterns of the kinds from Img on, in the order of the enumeration.</summary>
    static readonly string[] s_patterns =
    [
        @"<e=(\d+)>", "<p=(.+?)>", "</p>", "<c=([0-9a-fA-F]{6}|[0-9a-fA-F]{12})>", "</c>", @"<s=(\d+)>", "</s>",
        "<u>", "</u>", "<b>", "</b>", "<i>", "</i>", "<d>", "</d>", "<r>",
    ];

    /// <summary>Returns the text to lay out, which always ends in a newline. The tags are keyed by their position in it.</summary>
    public static string Parse(string source, out Dictionary<int, RtfParsedItem> tags)
    {
        tags = [];
        var text = source.Replace(RTF_FORMAT_enter, "\n", StringComparison.Ordinal) + "\n";
        var end = 0;
        while (true)
        {
            var start = text.IndexOf('<', end);
            if (start < 0) break;
            end = text.IndexOf('>', start);
            if (end < 0) break;
            var tag = text.AsSpan(start..(end + 1));
            if (KindOf(tag) is { } kind)
                tags[start] = new RtfParsedItem(start, tag.Length, kind, tag.Length > 4 ? GetRtfParseValue(tag) : null);
        }
        return text;
    }

    static ERTF_Type? KindOf(ReadOnlySpan<char> tag) => tag switch
    {
        RTF_FORMAT_link_end => ERTF_Type.Url_end,
        RTF_FORMAT_color_end => ERTF_Type.Color_end,
        RTF_FORMAT_fontsize_end => ERTF_Type.Size_end,
        RTF_FORMAT_underline_start => ERTF_Type.Underline,
        RTF_FORMAT_underline_end => ERTF_Type.Underline_end,
        RTF_FORMAT_bold_start => ERTF_Type.Bold,
        RTF_FORMAT_bold_end => ERTF_Type.Bold_end,
        RTF_FORMAT_italic_start => ERTF_Type.Italic,
        RTF_FORMAT_italic_end => ERTF_Type.Italic_end,
        RTF_FORMAT_deleteline_start => ERTF_Type.Deleteline,
        RTF_FORMAT_deleteline_end => ERTF_Type.Deleteline_end,
        { Length: <= 4 } => null,
        _ => tag[1] switch { 'c' => ERTF_Type.Color, 'e' => ERTF_Type.Img, 'p' => ERTF_Type.Url, 's' => ERTF_Type.Size, _ => null },
    };

    /// <summary>The tag's argument: what follows its third character, up to the closing bracket.</summary>
    public static string GetRtfParseValue(ReadOnlySpan<char> tag)
    {
        var rest = tag[Math.Min(3, tag.Length)..];
        return (rest.IndexOf('>') is >= 0 and var end ? rest[..end] : rest).ToString();
    }

    /// <summary>A stricter form that matches patterns. The mask is 0 wherever no tag starts; see FIXED_MAX_IMG_ID.</summary>
    public static string Parse(string source, out int[] mask, out Dictionary<int, string> parms, bool enableRichText)
    {
        var text = (enableRichText ? source.Replace(RTF_FORMAT_enter, "\n", StringComparison.Ordinal) : source) + "\n";
        mask = new int[text.Length];
        parms = [];
        for (var i = 0; enableRichText && i < s_patterns.Length; i++) ParseSingle(text, s_patterns[i], ERTF_Type.Img + i, mask, parms);
        return text;
    }

    static void ParseSingle(string text, string pattern, ERTF_Type kind, int[] mask, Dictionary<int, string> parms)
    {
        foreach (Match match in Regex.Matches(text, pattern))
        {
            mask[match.Index] = (int)kind * FIXED_MAX_IMG_ID + match.Length;
            parms[match.Index] = match.Groups[^1].Value;
        }
    }

    /// <summary>Turns each slash with one or two digits into an emoji tag. Markup that was typed into the line is not escaped.</summary>
    public static string ConvertChatStringToRichText(string chat) =>
        Shortcut().Replace(chat, static match => $"<e={int.Parse(match.ValueSpan[1..], CultureInfo.InvariantCulture)}>");

    public static bool IsPunctuation(char character) => "[【】]~!！@#,，.。？?".Contains(character);

    public static string GetLog() => "为了避免不必要的性能消耗，富文本的log被屏蔽了=、=";

    [GeneratedRegex("/[0-9]{1,2}")]
    private static partial Regex Shortcut();
}
