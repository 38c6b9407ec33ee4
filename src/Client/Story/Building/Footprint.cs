namespace Client.Story.Building;

/// <summary>The cells that a building covers, from its lowest x and y on.</summary>
readonly record struct Footprint(int X, int Y, int Width, int Height)
{
    /// <summary>The part that lies within a grid of this size.</summary>
    public Footprint Within(int width, int height)
    {
        var x = Math.Clamp(X, 0, width);
        var y = Math.Clamp(Y, 0, height);
        return new Footprint(x, y, (int)Math.Clamp((long)X + Width, x, width) - x, (int)Math.Clamp((long)Y + Height, y, height) - y);
    }

    public int Count => Math.Max(Width, 0) * Math.Max(Height, 0);

    /// <summary>The cells row by row, for an index below Count.</summary>
    public (int X, int Y) this[int index] => (X + index % Width, Y + index / Width);
}
