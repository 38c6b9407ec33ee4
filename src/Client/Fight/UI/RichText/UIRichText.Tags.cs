/*
 * Changes the cursor _at as LayOut meets each parsed tag, so a tag affects only what is placed
 * after it. Apply handles styles, and LayOut tries CalcImg for whatever Apply refuses. Underlines,
 * strike-throughs and links stay open in _at until their end tag or a line break adds the finished
 * piece to the current line. Styles don't nest: an end tag goes back to the text's own setting,
 * not to that of an outer tag.
 */
using System.Globalization;
using Engine;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>What each tag does to the layout's cursor. A handler that returns false leaves its tag to be shown as text.</summary>
partial class UIRichText
{
    /// <summary>Chat lines are not escaped, so a size tag may come from another player.</summary>
    const int LargestFontSize = 300;

    bool Apply(RtfParsedItem tag)
    {
        switch (tag.type)
        {
            // A link that opens inside another replaces it, and the first one's piece in this line
            // gets no clickable area.
            case ERTF_Type.Url: _at.linkData = new LinkData(tag.value!, _at.charX); break;
            case ERTF_Type.Url_end: return CalcLinkEnd();
            case ERTF_Type.Color: CalcColorBegin(tag); break;
            case ERTF_Type.Color_end: SetColors(m_TColor, m_TColor); break;
            case ERTF_Type.Size: return CalcFontSizeBegin(tag);
            case ERTF_Type.Size_end: _at.fontSize = m_FontSize; break;
            case ERTF_Type.Underline: _at.underWireData = new WireData(CharType.UnderWire, _at.charX, _at.sclr); break;
            case ERTF_Type.Underline_end: return CalcUnderLineEnd();
            // Strike-throughs take the text's base colour, whatever colour tag is in force, and
            // SetColors leaves them alone.
            case ERTF_Type.Deleteline: _at.deleteWireData = new WireData(CharType.DeleteWire, _at.charX, m_TColor); break;
            // Unlike an underline's, a stray end tag is swallowed here: Close ignores null, and
            // Apply still returns true.
            case ERTF_Type.Deleteline_end: CalcDelLineEnd(); break;
            case ERTF_Type.Bold: _at.fontStyle |= FontStyle.Bold; break;
            case ERTF_Type.Bold_end: _at.fontStyle &= ~FontStyle.Bold; break;
            case ERTF_Type.Italic: _at.fontStyle |= FontStyle.Italic; break;
            case ERTF_Type.Italic_end: _at.fontStyle &= ~FontStyle.Italic; break;
            default: return false;
        }
        return true;
    }

    static AssetData? CalcImg(RtfParsedItem tag)
    {
        if (tag.type != ERTF_Type.Img || !int.TryParse(tag.value, CultureInfo.InvariantCulture, out var number)) return null;
        var emoji = new AssetData(number);
        // This must come before the emoji is placed, since Place reads its width and the line its
        // height.
        UIRichTextMgr.FetchRichImgResDetail(emoji);
        return emoji;
    }

    bool CalcFontSizeBegin(RtfParsedItem tag)
    {
        if (!int.TryParse(tag.value, CultureInfo.InvariantCulture, out var size)) return false;
        // A size of 0 becomes 1, and 999 becomes 300.
        _at.fontSize = Math.Clamp(size, 1, LargestFontSize);
        return true;
    }

    bool CalcLinkEnd()
    {
        if (_at.linkData == null) return false;
        _at.linedata.AddLinkData(_at.linkData, SegmentEnd);
        _at.linkData = null;
        // The end of a link also ends any colour set inside or before it.
        _at.sclr = m_TColor;
        _at.eclr = m_TColor;
        return true;
    }

    bool CalcUnderLineEnd()
    {
        if (_at.underWireData == null) return false;
        // Close draws nothing for an underline without characters, but the tag still counts as
        // handled.
        Close(_at.underWireData);
        _at.underWireData = null;
        return true;
    }

    void CalcDelLineEnd()
    {
        Close(_at.deleteWireData);
        _at.deleteWireData = null;
    }

    /// <summary>
    /// A colour of another length, or with a bad digit, changes nothing. A single digit counts in sixteenths, so "fff" is not quite white.
    /// </summary>
    void CalcColorBegin(RtfParsedItem tag)
    {
        var isNumber = ulong.TryParse(tag.value, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var digits);
        // The tag's length, brackets included, selects the form. In the longest one the upper
        // digits colour the top edge and the last six the bottom: ff00000000ff runs from red to
        // blue.
        var (top, bottom) = (isNumber ? tag.length : 0) switch
        {
            UIRichTextParser.FIXED_LEN_COLOR_BLOCK_MIN => (OfThree(digits), OfThree(digits)),
            UIRichTextParser.FIXED_LEN_COLOR_BLOCK => (OfSix(digits), OfSix(digits)),
            UIRichTextParser.FIXED_LEN_COLOR_MORPH_BLOCK => (OfSix(digits >> 24), OfSix(digits)),
            _ => (_at.sclr, _at.eclr),
        };
        SetColors(top, bottom);

        // Here f80 gives 15/16, 8/16 and 0.
        static Color32 OfThree(ulong rgb) => new Color((rgb >> 8) / 16f, (rgb >> 4 & 15) / 16f, (rgb & 15) / 16f);
        static Color32 OfSix(ulong rgb) => new((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb);
    }

    /// <summary>An open underline goes on in the new top colour.</summary>
    void SetColors(Color32 top, Color32 bottom)
    {
        _at.sclr = top;
        _at.eclr = bottom;
        // The old colour is drawn up to the pen, and the rest starts where that piece ends, so no
        // gap appears. With a spacing of 8, an underline from 0 and the pen at 48, the old piece
        // covers 0 to 40 and the new one starts at 40. If the underline itself began at 48,
        // nothing is drawn and it stays at 48.
        if (_at.underWireData != null)
            _at.underWireData = new WireData(CharType.UnderWire, Close(_at.underWireData) ? SegmentEnd : _at.charX, top);
    }
}
