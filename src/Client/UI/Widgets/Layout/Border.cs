using System.Numerics;

namespace Client.UI.Widgets.Layout;

/// <summary>
/// Widths along the four edges of a rectangle, in whole units; fractions are cut. It is a class, because a frame and its target share one.
/// </summary>
sealed class Border
{
    public Border() { }

    public Border(float left, float right, float top, float bottom)
    {
        this.left = left;
        this.right = right;
        this.top = top;
        this.bottom = bottom;
    }

    public float left { get; set => field = MathF.Truncate(value); }
    public float right { get; set => field = MathF.Truncate(value); }
    public float top { get; set => field = MathF.Truncate(value); }
    public float bottom { get; set => field = MathF.Truncate(value); }

    /// <summary>How much it adds to a width and to a height.</summary>
    public Vector2 Size => new(left + right, top + bottom);
}
