using System.Numerics;

namespace Client.UI.Widgets.Layout;

/// <summary>Widths along the four edges of a rectangle. It is a class, because a frame and its target share one.</summary>
sealed class Border
{
    public int left, right, top, bottom;

    public Border() { }

    public Border(int left, int right, int top, int bottom)
    {
        this.left = left;
        this.right = right;
        this.top = top;
        this.bottom = bottom;
    }

    /// <summary>How much it adds to a width and to a height.</summary>
    public Vector2 Size => new(left + right, top + bottom);
}
