using Engine;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>Walks the parsed text and fills the lines.</summary>
partial class UIRichText
{
    /// <summary>The layout's cursor.</summary>
    struct CalcCharData
    {
        /// <summary>The pen's position in the line.</summary>
        public float charX;

        /// <summary>The colours of a glyph's top and bottom edge.</summary>
        public Color32 sclr, eclr;
        public FontStyle fontStyle;
        public int fontSize;

        // The segments that are open at the pen.
        public WireData? underWireData, deleteWireData;
        public LinkData? linkData;

        public LineData linedata;
    }

    readonly List<LineData> m_Lines = [];
    readonly Stack<LineData> _spareLines = [];
    CalcCharData _at;
    float m_PreferredWidth, m_PreferredHeight;
    float _laidOutScale;
    int _atlasVersion = -1;

    public IReadOnlyList<LineData> Lines => m_Lines;

    protected override bool IsStale => _atlasVersion != GlyphAtlas.Shared.Version;

    /// <summary>Where a segment that closes at the pen ends: the space after the last character is not part of it.</summary>
    float SegmentEnd => _at.charX - m_OffCharX;

    void LayOut()
    {
        // If new glyphs make the atlas grow meanwhile, the text is stale at once, and the mesh's rebuild lays it out again.
        _atlasVersion = GlyphAtlas.Shared.Version;
        _laidOutScale = PixelsPerUnit;
        foreach (var line in m_Lines) _spareLines.Push(line);
        m_Lines.Clear();
        m_PreferredWidth = 0;
        m_PreferredHeight = 0;
        if (m_Font == null || m_ParsedText == "") return;

        _at = new CalcCharData { sclr = m_TColor, eclr = m_TColor, fontSize = m_FontSize, linedata = NewLine() };
        var wrapWidth = m_IsCustomWidthToNewLine ? m_CustomWidthToNewLine : RectTransform.Rect.Width;
        if (m_HorizontalOverflow == HorizontalWrapMode.Overflow) wrapWidth = float.PositiveInfinity;
        for (var i = 0; i < m_ParsedText.Length; i++)
        {
            var character = m_ParsedText[i];
            AssetData? assetData = null;
            if (character == '<' && m_ParsedDict.TryGetValue(i, out var tag))
            {
                // A tag that is neither a style nor an emoji is laid out as plain text.
                var isStyle = Apply(tag);
                if (!isStyle) assetData = CalcImg(tag);
                if (isStyle || assetData != null) i += tag.length - 1;
                if (isStyle) continue;
            }
            if (!Place(character, assetData, wrapWidth)) break;
        }
        _spareLines.Push(_at.linedata);
        m_PreferredHeight = Math.Max(m_PreferredHeight - m_LineSpacing, 0);
        CalcAlign();
    }

    /// <summary>Adds the emoji, or else the character. Returns false when the rectangle's height is used up.</summary>
    bool Place(char character, AssetData? emoji, float wrapWidth)
    {
        if (character == '\n') return CalcNewLine();
        var glyph = emoji == null ? CalcNormalChar(character) : default;
        var charW = emoji?.width ?? glyph.Advance;
        if (_at.charX + charW >= wrapWidth && !CalcNewLine()) return false;
        if (emoji != null) _at.linedata.AddAssetData(emoji, _at.charX);
        else if (!glyph.IsBlank) _at.linedata.AddCharData(glyph, _at.charX, _at.sclr, _at.eclr);
        _at.charX += charW + m_OffCharX;
        return true;
    }

    Glyph CalcNormalChar(char character) =>
        m_Font!.GetGlyph(char.IsSurrogate(character) ? '*' : character, _at.fontSize, _at.fontStyle, _laidOutScale);

    /// <summary>
    /// Ends the line, and carries the open segments over to a new one. Returns false if the line doesn't fit and is dropped.
    /// </summary>
    bool CalcNewLine()
    {
        var line = _at.linedata;
        line.width = Math.Max(SegmentEnd, 0);
        Close(_at.underWireData);
        Close(_at.deleteWireData);
        if (_at.linkData != null) line.AddLinkData(_at.linkData, SegmentEnd);
        m_PreferredHeight += line.height;
        if (m_VerticalOverflow == VerticalWrapMode.Truncate && m_PreferredHeight > RectTransform.Rect.Height) return false;
        m_PreferredHeight += m_LineSpacing;
        m_PreferredWidth = Math.Max(m_PreferredWidth, line.width);
        m_Lines.Add(line);

        _at.linedata = NewLine();
        _at.charX = 0;
        if (_at.underWireData is { } under) _at.underWireData = under with { beginX = 0 };
        if (_at.deleteWireData is { } through) _at.deleteWireData = through with { beginX = 0 };
        if (_at.linkData is { } link) _at.linkData = new LinkData(link.arg, 0);
        return true;
    }

    LineData NewLine()
    {
        if (!_spareLines.TryPop(out var line)) line = new LineData();
        line.Reset(m_LineHeght);
        return line;
    }

    /// <summary>
    /// Draws an underline or a strike-through up to the pen, as thick as an underscore. Returns false if it would have no length.
    /// </summary>
    bool Close(WireData? wire)
    {
        if (wire is not { } open) return false;
        var underscore = m_Font!.GetGlyph('_', m_FontSize, FontStyle.Normal, _laidOutScale);
        return _at.linedata.AddWireData(open, SegmentEnd, underscore.Max.Y - underscore.Min.Y);
    }

    /// <summary>A text that is taller than its rectangle always starts at the top edge.</summary>
    void CalcAlign()
    {
        var rect = RectTransform.Rect;
        var across = (int)m_Alignment % 3 / 2f;
        var down = (int)m_Alignment / 3 / 2f;
        var top = rect.YMax - Math.Max(rect.Height - m_PreferredHeight, 0) * down;
        foreach (var line in m_Lines)
        {
            line.OnFinish(rect.XMin + (rect.Width - line.width) * across, top);
            top -= line.height + m_LineSpacing;
        }
    }
}
