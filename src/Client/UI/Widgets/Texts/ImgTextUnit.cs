namespace Client.UI.Widgets.Texts;

/// <summary>One UTF-16 unit or one emoji: its range in the raw text, and its range in the laid-out one.</summary>
readonly record struct ImgTextUnit(int textIndex, int renderIndex, int textLen, int renderLen)
{
    public int TextEnd => textIndex + textLen;

    public int RenderEnd => renderIndex + renderLen;
}
