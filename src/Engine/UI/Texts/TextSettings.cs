using System.Numerics;

namespace Engine.UI.Texts;

/// <summary>How a text is laid out. Sizes are those of the font; times Scale they are pixels.</summary>
public record struct TextSettings()
{
    /// <summary>The built-in font if null.</summary>
    public Font? Font { readonly get; set => (field, FontVersion) = (value, value?.Version ?? 0); }

    /// <summary>Makes settings differ from those before the font took another face, so that no cached measure is used.</summary>
    internal int FontVersion { get; private set; }

    public int FontSize { get; set; } = 14;
    public FontStyle Style { get; set; }
    public Color Color { get; set; } = Color.White;

    /// <summary>From one line's top to the next, in line heights.</summary>
    public float LineSpacing { get; set; } = 1;

    /// <summary>Whether tags count, or are text like any other.</summary>
    public bool RichText { get; set; }
    public TextAnchor Anchor { get; set; }

    /// <summary>Lines may leave the rectangle at the side; else they wrap.</summary>
    public bool HorizontalOverflow { get; set; }

    /// <summary>Lines may leave the rectangle below; else those that don't fit are dropped.</summary>
    public bool VerticalOverflow { get; set; }

    /// <summary>Takes the largest whole size from greatest to least at which nothing is cut, else the least.</summary>
    public bool BestFit { get; set; }
    public int BestFitMin { get; set; }
    public int BestFitMax { get; set; }

    /// <summary>Lays out every line, also those that don't fit.</summary>
    public bool OutOfBounds { get; set; }

    /// <summary>Pixels per unit of the canvas.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>The rectangle in pixels.</summary>
    public Vector2 Extents { get; set; }
    public Vector2 Pivot { get; set; }
}
