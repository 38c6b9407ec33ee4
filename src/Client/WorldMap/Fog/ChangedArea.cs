using Engine.Drawing;

namespace Client.WorldMap.Fog;

/// <summary>The smallest rectangle around some pixels, so that only they need be sent to the GPU.</summary>
sealed class ChangedArea
{
    int _left, _bottom, _right, _top;           // right and top are exclusive

    public bool IsEmpty => _right == _left;

    public PixelArea Area => new(_left, _bottom, _right - _left, _top - _bottom);

    public void Include(int x, int y) => (_left, _bottom, _right, _top) = IsEmpty
        ? (x, y, x + 1, y + 1)
        : (Math.Min(_left, x), Math.Min(_bottom, y), Math.Max(_right, x + 1), Math.Max(_top, y + 1));

    public void Clear() => _right = _left;
}
