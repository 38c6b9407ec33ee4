namespace ZorvGame;

/// <summary>The kinds of tags in the fight game's rich text. Char stands for an ordinary character.</summary>
enum ERTF_Type
{
    Char, Img, Url, Url_end, Color, Color_end, Size, Size_end, Underline, Underline_end,
    Bold, Bold_end, Italic, Italic_end, Deleteline, Deleteline_end, Enter, Other,
}
