/*
 * Holds a label's font, colours, gradient, effect and spacing as plain settable data, without
 * logic or checks. A new object has empty texts rather than null ones, and its numbers are zero
 * until they are set.
 */
using System.Numerics;
using Client.UI.Kit;
using Engine.UI.Texts;

namespace Client.Tools.Records;

/// <summary>The look of one of the older kit's labels. Colours are texts.</summary>
sealed class ZVLabelStyleInfo
{
    public string styleId { get; set; } = "";
    public string fontName { get; set; } = "";
    public int fontSize { get; set; }
    public FontStyle fontStyle { get; set; }
    public string color { get; set; } = "";
    public bool gradient { get; set; }
    public string upColor { get; set; } = "";
    public string downColor { get; set; } = "";
    public KitLabelEffect effectStyle { get; set; }
    public Vector2 effectDistance { get; set; }
    public string effectColor { get; set; } = "";
    public int spacingX { get; set; }
    public int spacingY { get; set; }
}
