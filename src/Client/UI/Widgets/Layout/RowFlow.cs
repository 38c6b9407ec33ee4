using System.Numerics;

namespace Client.UI.Widgets.Layout;

/// <summary>
/// Places boxes from left to right, in rows that wrap at a width; an infinite width never wraps.
/// Positions count from the container's top-left corner, with y growing downwards.
/// </summary>
struct RowFlow(float width, Border padding, Vector2 spacing)
{
    /// <summary>A box that fills its row ends exactly at the edge, and rounding must not push it into the next row.</summary>
    const float Tolerance = 0.01f;

    Vector2 _cursor = new(padding.left, padding.top), _extent;
    float _rowHeight;
    bool _hasBoxes;

    /// <summary>The size of a container that just holds the boxes so far, with its padding.</summary>
    public readonly Vector2 ContentSize => _extent + new Vector2(padding.right, padding.bottom);

    /// <summary>Adds a box, and returns the place of its top-left corner.</summary>
    public Vector2 Add(Vector2 size, Vector2 margin)
    {
        if (_hasBoxes && _cursor.X + margin.X + size.X + padding.right > width + Tolerance)
        {
            _cursor = new Vector2(padding.left, _cursor.Y + _rowHeight + spacing.Y);
            _rowHeight = size.Y + margin.Y;
        }
        else _rowHeight = MathF.Max(_rowHeight, size.Y + margin.Y);
        _hasBoxes = true;
        var corner = _cursor + margin;
        _cursor.X = corner.X + size.X + spacing.X;
        _extent = Vector2.Max(_extent, corner + size);
        return corner;
    }
}
