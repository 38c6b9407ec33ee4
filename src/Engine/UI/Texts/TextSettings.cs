using System.Numerics;

namespace Engine.UI.Texts;

/// <summary>The input of a text layout. Font sizes are in canvas units; Scale converts them to pixels.</summary>
public record struct TextSettings()
{
    /// <summary>Null means the built-in font.</summary>
    public Font? Font
    {
        readonly get;
        set
        {
            field = value;
            FontVersion = value?.Version ?? 0;
        }
    }

    /// <summary>Makes settings differ from those before the font took another face, so that no cached measure is used.</summary>
    internal int FontVersion { get; private set; }

    public int FontSize { get; set; } = 14;
    public FontStyle Style { get; set; }
    public Color Color { get; set; } = Color.White;

    /// <summary>The distance between the tops of two lines, in line heights.</summary>
    public float LineSpacing { get; set; } = 1;

    /// <summary>Whether tags are interpreted or shown as text.</summary>
    public bool RichText { get; set; }
    public TextAnchor Anchor { get; set; }

    /// <summary>If true, lines may extend past the rectangle's sides instead of wrapping.</summary>
    public bool HorizontalOverflow { get; set; }

    /// <summary>If true, lines may extend past the rectangle's height instead of being dropped.</summary>
    public bool VerticalOverflow { get; set; }

    /// <summary>Uses the largest whole font size from BestFitMax down to BestFitMin at which the text fits, or else BestFitMin.</summary>
    public bool BestFit { get; set; }
    public int BestFitMin { get; set; }
    public int BestFitMax { get; set; }

    /// <summary>Lays out every line, also those that don't fit.</summary>
    public bool OutOfBounds { get; set; }

    /// <summary>Pixels per unit of the canvas.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>The rectangle's size in pixels.</summary>
    public Vector2 Extents { get; set; }
    public Vector2 Pivot { get; set; }
}
