namespace Engine.UI.Meshes;

/// <summary>Cuts one axis of a sliced or tiled image into strips: border, middle or tiles, border.</summary>
sealed class Strips
{
    /// <summary>Caps the number of tiles, which a tiny sprite on a large rectangle would make huge.</summary>
    const int MostRepeats = 200;

    public readonly record struct Strip(float From, float To, float UvFrom, float UvTo, bool IsBorder);

    readonly List<Strip> _items = [];

    public List<Strip> Items => _items;

    /// <summary>The borders are widths in units and in texture coordinates; tile is the width at which the middle repeats, or 0.</summary>
    public void Cut(float from, float to, float uvFrom, float uvTo, (float Low, float High) border,
        (float Low, float High) uvBorder, float tile)
    {
        _items.Clear();
        var shrink = Math.Min(1, (to - from) / Math.Max(border.Low + border.High, 1e-6f));
        float low = from + border.Low * shrink, high = to - border.High * shrink;
        float uvLow = uvFrom + uvBorder.Low, uvHigh = uvTo - uvBorder.High;
        if (low > from) _items.Add(new Strip(from, low, uvFrom, uvLow, true));
        if (tile <= 0) tile = high - low;
        tile = Math.Max(tile, (high - low) / MostRepeats);
        // Far from the origin, a float can't take a small step.
        for (var at = low; at < high - 1e-3f && at + tile > at; at += tile)
        {
            var end = Math.Min(at + tile, high);
            _items.Add(new Strip(at, end, uvLow, uvLow + (uvHigh - uvLow) * (end - at) / tile, false));
        }
        if (high < to) _items.Add(new Strip(high, to, uvHigh, uvTo, true));
    }

    /// <summary>The texture coordinate at a position on the axis.</summary>
    public float UvAt(float place)
    {
        foreach (var strip in _items)
            if (place < strip.To) return strip.UvFrom + (strip.UvTo - strip.UvFrom) * (place - strip.From) / (strip.To - strip.From);
        return _items.Count > 0 ? _items[^1].UvTo : 0;
    }
}
