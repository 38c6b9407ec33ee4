namespace Engine.UI.Texts;

/// <summary>Character classes for text layout.</summary>
static class Characters
{
    /// <summary>East Asian marks that no line may start with, and those that none may end with.</summary>
    const string NeverFirst = "、。，．：；？！）］｝〉》」』】〕〗’”…·ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ,.:;?!)]}%";
    const string NeverLast = "（［｛〈《「『【〔〖‘“([{$";

    /// <summary>Whether this is a space after which a line may break.</summary>
    public static bool IsSpace(char c) => c is ' ' or '\t' or '\u3000' or '\u200b' or >= '\u2000' and <= '\u200a' and not '\u2007';

    /// <summary>Whether a line may be broken between two characters that aren't spaces.</summary>
    public static bool MayPart(char before, char after) =>
        (IsEastAsian(before) || IsEastAsian(after)) && before != '\u00a0' && after != '\u00a0' && !NeverLast.Contains(before)
            && !NeverFirst.Contains(after);

    /// <summary>
    /// Whether a line may break before this character without a space, as in East Asian scripts. Includes surrogates, for rare
    /// ideographs and emoji.
    /// </summary>
    static bool IsEastAsian(char c) => c >= '\u2e80'
        && c is <= '\ua4cf' or >= '\uac00' and <= '\ud7af' or >= '\uf900' and <= '\ufaff' or >= '\uff00' and <= '\uffef'
            or >= '\ud800' and <= '\udfff';

    /// <summary>Whether the character combines with the one before it: marks, joiners and variation selectors.</summary>
    public static bool IsMark(char c) => c >= '\u0300'
        && c is <= '\u036f' or >= '\u1ab0' and <= '\u1aff' or >= '\u1dc0' and <= '\u1dff' or >= '\u20d0' and <= '\u20ff'
            or '\u200c' or '\u200d' or >= '\ufe00' and <= '\ufe0f' or >= '\ufe20' and <= '\ufe2f';

    /// <summary>Whether the character's script needs shaping: Hebrew and Arabic to Thai and Myanmar, and Khmer.</summary>
    public static bool IsJoining(char c) =>
        c >= '\u0590' && c is <= '\u109f' or >= '\u1780' and <= '\u18af' or >= '\ufb1d' and <= '\ufdff' or >= '\ufe70' and <= '\ufefe'
            && !char.IsDigit(c);

    /// <summary>Whether this is a control or formatting character.</summary>
    public static bool IsInvisible(int c) =>
        c is < 0x20 or >= 0x7f and < 0xa0 or 0xad or >= 0x200b and <= 0x200f or >= 0x2028 and <= 0x202e or >= 0x2060 and <= 0x206f
            or >= 0xfe00 and <= 0xfe0f or 0xfeff or >= 0xe0000 and <= 0xe0fff;
}
