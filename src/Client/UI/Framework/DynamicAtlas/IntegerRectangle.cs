namespace DynamicAtlas;

/// <summary>A rectangle of pixels, with y growing from its top to its bottom. Setting an edge keeps the opposite one.</summary>
sealed class IntegerRectangle(int x = 0, int y = 0, int width = 0, int height = 0)
{
    public int x = x, y = y, width = width, height = height, id;

    public int right => x + width;
    public int bottom => y + height;

    public void SetLeft(int left)
    {
        width = right - left;
        x = left;
    }

    public void SetRight(int right) => width = right - x;

    public void SetTop(int top)
    {
        height = bottom - top;
        y = top;
    }

    public void SetBottom(int bottom) => height = bottom - y;

    public bool SpansHorizontally(IntegerRectangle other) => other.x >= x && other.right <= right;

    public bool SpansVertically(IntegerRectangle other) => other.y >= y && other.bottom <= bottom;

    public bool Contains(IntegerRectangle other) => SpansHorizontally(other) && SpansVertically(other);

    /// <summary>Whether the two overlap or share a part of their outline.</summary>
    public bool Touches(IntegerRectangle other) => x <= other.right && right >= other.x && y <= other.bottom && bottom >= other.y;
}
