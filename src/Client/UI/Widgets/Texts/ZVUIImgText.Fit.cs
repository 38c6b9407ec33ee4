using System.Numerics;
using Engine.Objects;
using Engine.UI.Texts;

namespace Client.UI.Widgets.Texts;

/// <summary>Fitting the font size to the rectangle.</summary>
partial class ZVUIImgText
{
    public const int MinTextValidSize = 10;

    /// <summary>Lowers the least size of the best fit in even steps, only as far as the text needs.</summary>
    [Setting] public bool AutoShrink;

    /// <summary>Whether the label is meant for several lines. In unit-word mode, such a label shrinks by AutoShrink.</summary>
    [Setting] public bool multiLine;

    TextGenerator? _shrinkGenerator;

    // The input and the result of the last fit.
    string? _lastText;
    Vector2 _lastSize;
    int _lastFitFontSize = -1;

    /// <summary>Finds the largest size at which the text fits, searching from the last result. It needs AutoShrink and BestFit.</summary>
    public void UpdateAutoShrink()
    {
        if (!AutoShrink || !BestFit || (_lastText, _lastSize) == (LaidOut, RectTransform.Rect.Size)) return;
        _lastText = LaidOut;
        _lastSize = RectTransform.Rect.Size;

        var size = _lastFitFontSize >= 1 ? Math.Min(_lastFitFontSize, BestFitMax) : BestFitMax;
        _lastFitFontSize = FitsAt(size) ? Grow(size) : Shrink(size);
        BestFitMin = _lastFitFontSize;
    }

    protected override void FirstStep() => CheckTruncatedSize();

    int Grow(int size)
    {
        while (size < BestFitMax)
        {
            var larger = Math.Min(EvenAbove(size), BestFitMax);
            if (!FitsAt(larger)) break;
            size = larger;
        }
        return size;
    }

    int Shrink(int size)
    {
        while (size > MinTextValidSize)
        {
            size = EvenBelow(size);
            if (FitsAt(size)) break;
        }
        return size;
    }

    static int EvenBelow(int size) => (size - 1) & ~1;

    static int EvenAbove(int size) => (size + 2) & ~1;

    bool FitsAt(int size)
    {
        var settings = GetSettings(_lastSize with { Y = 0 }) with { BestFitMin = size, BestFitMax = size };
        return (_shrinkGenerator ??= new TextGenerator()).PreferredHeight(LaidOut, settings) / PixelsPerUnit < _lastSize.Y;
    }

    void ChooseShrinking()
    {
        if (HorizontalOverflow || VerticalOverflow || !BestFit) return;
        AutoShrink = GetUseUnitWord() && multiLine;
        if (!AutoShrink) BestFitMin = MinTextValidSize;
    }

    /// <summary>
    /// A line that is higher than the rectangle would be dropped whole, so the font gets smaller. A label
    /// that has no height yet is left alone.
    /// </summary>
    void CheckTruncatedSize()
    {
        var height = RectTransform.Rect.Height;
        if (VerticalOverflow || BestFit || height <= 0) return;
        var excess = ZVUITextAutoSize.GetSingleLinePreferredHeight(this) - height;
        if (excess > 0.01f) FontSize = Math.Max(1, FontSize - (int)MathF.Ceiling(excess));
    }
}
