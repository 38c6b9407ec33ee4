namespace Engine.UI.Texts;

/// <summary>What the layout must know about single characters.</summary>
static class Characters
{
    /// <summary>East Asian marks that no line may start with, and those that none may end with.</summary>
    const string NeverFirst = "、。，．：；？！）］｝〉》」』】〕〗’”…·ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ,.:;?!)]}%";
    const string NeverLast = "（［｛〈《「『【〔〖‘“([{$";

    /// <summary>A line may end behind it.</summary>
    public static bool IsSpace(char c) => c is ' ' or '\t' or '\u3000' or '\u200b' or >= '\u2000' and <= '\u200a' and not '\u2007';

    /// <summary>Whether a line may be broken between two characters that aren't spaces.</summary>
    public static bool MayPart(char before, char after) =>
        (IsEastAsian(before) || IsEastAsian(after)) && before != '\u00a0' && after != '\u00a0' && !NeverLast.Contains(before) && !NeverFirst.Contains(after);

    /// <summary>
    /// Scripts that put no spaces between words, where every character may start a line. Also half of a character pair:
    /// the rare ideographs and the emoji.
    /// </summary>
    static bool IsEastAsian(char c) => c >= '\u2e80' && c is <= '\ua4cf' or >= '\uac00' and <= '\ud7af' or >= '\uf900' and <= '\ufaff' or >= '\uff00' and <= '\uffef' or >= '\ud800' and <= '\udfff';

    /// <summary>Belongs to the character before it: marks, joiners, variants.</summary>
    public static bool IsMark(char c) => c >= '\u0300' &&
        c is <= '\u036f' or >= '\u1ab0' and <= '\u1aff' or >= '\u1dc0' and <= '\u1dff' or >= '\u20d0' and <= '\u20ff' or '\u200c' or '\u200d' or >= '\ufe00' and <= '\ufe0f' or >= '\ufe20' and <= '\ufe2f';

    /// <summary>Scripts whose letters change shape or place beside each other: Hebrew and Arabic to Thai and Myanmar, Khmer.</summary>
    public static bool IsJoining(char c) =>
        c >= '\u0590' && c is <= '\u109f' or >= '\u1780' and <= '\u18af' or >= '\ufb1d' and <= '\ufdff' or >= '\ufe70' and <= '\ufefe' && !char.IsDigit(c);

    /// <summary>Control characters, and those that only tell others how to behave.</summary>
    public static bool IsInvisible(int c) =>
        c is < 0x20 or >= 0x7f and < 0xa0 or 0xad or >= 0x200b and <= 0x200f or >= 0x2028 and <= 0x202e or >= 0x2060 and <= 0x206f or >= 0xfe00 and <= 0xfe0f or 0xfeff or >= 0xe0000 and <= 0xe0fff;
}
