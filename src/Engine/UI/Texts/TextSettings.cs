using System.Numerics;

namespace Engine.UI.Texts;

/// How a text is laid out. Sizes are those of the font; times Scale they are pixels.
public record struct TextSettings()
{
    /// The built-in font if null.
    public Font? Font { get; set; }
    public int FontSize { get; set; } = 14;
    public FontStyle Style { get; set; }
    public Color Color { get; set; } = Color.White;

    /// From one line's top to the next, in line heights.
    public float LineSpacing { get; set; } = 1;

    /// Whether tags count, or are text like any other.
    public bool RichText { get; set; }
    public TextAnchor Anchor { get; set; }

    /// Lines may leave the rectangle at the side; else they wrap.
    public bool HorizontalOverflow { get; set; }

    /// Lines may leave the rectangle below; else those that don't fit are dropped.
    public bool VerticalOverflow { get; set; }

    /// Takes the largest whole size from greatest to least at which nothing is cut, else the least.
    public bool BestFit { get; set; }
    public int BestFitMin { get; set; }
    public int BestFitMax { get; set; }

    /// Lays out every line, also those that don't fit.
    public bool OutOfBounds { get; set; }

    /// Pixels per unit of the canvas.
    public float Scale { get; set; } = 1;

    /// The rectangle in pixels.
    public Vector2 Extents { get; set; }
    public Vector2 Pivot { get; set; }
}
