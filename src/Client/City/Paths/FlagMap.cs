namespace Client.City.Paths;

/// <summary>
/// The cells of CBHAStar: their walk flags, and what the running search knows of each. Cell (x, y) has the index x + y * Width.
/// </summary>
sealed class FlagMap
{
    public const byte Wall = 1, Block = 2;

    /// <summary>A cell's part in a search. It is stale unless Search is the map's present number.</summary>
    public struct Node
    {
        public int Search, Cost, Parent;

        /// <summary>The place in the open heap; -1 once the cell is closed.</summary>
        public int Place;
    }

    public readonly record struct OpenCell(int Score, int Index);

    public readonly struct ByScore(Node[] nodes) : IHeapOrder<OpenCell>
    {
        public bool IsLess(OpenCell first, OpenCell second) => first.Score < second.Score;

        public void SetPlace(OpenCell element, int place) => nodes[element.Index].Place = place;
    }

    public readonly struct Test(FlagMap map) : IWalkTest
    {
        public int Width => map.Width;
        public int Height => map.Height;

        public bool CanWalk(int x, int y) => map.FlagsAt(x, y) == 0;
    }

    readonly byte[] _flags;
    int _search;

    public FlagMap(int width, int height)
    {
        Width = width;
        Height = height;
        _flags = new byte[width * height];
        Nodes = new Node[width * height];
        Open = new IndexedHeap<OpenCell, ByScore>(new ByScore(Nodes), width * height);
    }

    public int Width { get; }
    public int Height { get; }
    public Node[] Nodes { get; }
    public IndexedHeap<OpenCell, ByScore> Open { get; }

    public bool Contains(int x, int y) => (uint)x < (uint)Width && (uint)y < (uint)Height;

    /// <summary>A cell outside the map has both flags.</summary>
    public int FlagsAt(int x, int y) => Contains(x, y) ? _flags[x + y * Width] : Wall | Block;

    /// <summary>A cell outside the map is ignored.</summary>
    public void SetFlags(int x, int y, byte flags, bool on)
    {
        if (Contains(x, y)) _flags[x + y * Width] = (byte)(on ? FlagsAt(x, y) | flags : FlagsAt(x, y) & ~flags);
    }

    /// <summary>Makes all nodes stale, and returns the new search's number.</summary>
    public int BeginSearch()
    {
        Open.Clear();
        if (_search < int.MaxValue) return ++_search;
        Array.Clear(Nodes);
        _search = 1;
        return _search;
    }
}
