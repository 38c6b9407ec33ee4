namespace Client.Tools.Editors;

/// <summary>A rectangle of cells; Start is the one with the lowest x and y. Its cells are numbered column by column.</summary>
readonly record struct CellRange(Coord Start, Coord Size)
{
    public int Count => Size.x * Size.y;

    public IEnumerable<Coord> Cells => Enumerable.Range(0, Count).Select(CellAt);

    /// <summary>A range around (0, 0): 75 cells go from -37 to 37, and 10 from -5 to 4.</summary>
    public static CellRange Centred(int width, int height) => new(new Coord(-(width / 2), -(height / 2)), new Coord(width, height));

    /// <summary>Reads the exports' form: ranges with "#" between them, each as ToString writes it. Throws a FormatException.</summary>
    public static IEnumerable<CellRange> ParseAll(string text) =>
        text.Split('#', StringSplitOptions.RemoveEmptyEntries).Select(static run =>
        RecordFile.Numbers(run) is [var id, > 0 and <= 1000 and var width, > 0 and <= 1000 and var height]
            ? new CellRange(CellIds.Squares.Decode(id), new Coord(width, height))
            : throw new FormatException($"'{run}' should be a cell's id, a width and a height"));

    public bool Contains(Coord cell) => (uint)(cell.x - Start.x) < (uint)Size.x && (uint)(cell.y - Start.y) < (uint)Size.y;

    /// <summary>-1 for a cell outside.</summary>
    public int IndexOf(Coord cell) => Contains(cell) ? (cell.x - Start.x) * Size.y + cell.y - Start.y : -1;

    public Coord CellAt(int index) => new(Start.x + index / Size.y, Start.y + index % Size.y);

    /// <summary>The longest runs of neighbouring cells with one key, column by column. Each is one cell wide.</summary>
    public IEnumerable<(T Key, CellRange Run)> Runs<T>(Func<Coord, T> keyOf)
    {
        for (var x = Start.x; x < Start.x + Size.x; x++)
        {
            for (int y = Start.y, end; y < Start.y + Size.y; y = end)
            {
                var key = keyOf(new Coord(x, y));
                for (end = y + 1; end < Start.y + Size.y && Equals(keyOf(new Coord(x, end)), key);) end++;
                yield return (key, new CellRange(new Coord(x, y), new Coord(1, end - y)));
            }
        }
    }

    /// <summary>The square id of Start, the width and the height.</summary>
    public override string ToString() => FormattableString.Invariant($"{CellIds.Squares.Encode(Start)},{Size.x},{Size.y}");
}
