namespace DynamicAtlas;

/// <summary>
/// Packs rectangles into an area, with padding to their right and below them, and takes them back. It keeps a list of free
/// areas, which may overlap each other. The same calls always give the same places.
/// </summary>
sealed class RectanglePacker
{
    public const string VERSION = "1.3.0";

    readonly List<SortableSize> mInsertList = [];
    readonly List<IntegerRectangle> mInsertedRectangles = [], mFreeAreas = [], mNewFreeAreas = [];
    readonly Stack<IntegerRectangle> _spare = [];
    int mWidth, mHeight;

    public RectanglePacker(int width, int height, int padding = 0) => Reset(width, height, padding);

    public int Padding { get; private set; }

    // How far to the right and to the bottom rectangles have ever reached.
    public int PackedWidth { get; private set; }
    public int PackedHeight { get; private set; }

    /// <summary>The occupied pixels, padding included.</summary>
    public long mCurFillArea { get; private set; }

    public int RectangleCount => mInsertedRectangles.Count;

    internal IReadOnlyList<IntegerRectangle> FreeAreas => mFreeAreas;

    public float GetFillRate() => (float)mCurFillArea / ((long)mWidth * mHeight);

    /// <summary>The packed rectangle itself, which ReturnArea takes back. Don't change it.</summary>
    public IntegerRectangle GetRectangle(int index) => mInsertedRectangles[index];

    public int GetRectangleId(int index) => mInsertedRectangles[index].id;

    public void Reset(int width, int height, int padding = 0)
    {
        mWidth = width;
        mHeight = height;
        Padding = padding;
        mInsertList.Clear();
        mInsertedRectangles.Clear();
        FreeAll();
    }

    /// <summary>Queues a size for PackRectangles.</summary>
    public void InsertRectangle(int width, int height, int id) => mInsertList.Add(new SortableSize(width, height, id));

    /// <summary>
    /// Places the queued sizes, the last first, and drops those that find no room. With sort the widest go first, and equal
    /// widths in their order of arrival. Returns the number of all packed rectangles.
    /// </summary>
    public int PackRectangles(bool sort = true)
    {
        if (sort && mInsertList.Count > 1)
        {
            var widestFirst = mInsertList.OrderByDescending(static size => size.width).ToArray();
            for (var i = 0; i < widestFirst.Length; i++) mInsertList[^(i + 1)] = widestFirst[i];
        }

        while (mInsertList.Count > 0)
        {
            var size = mInsertList.Pop();
            var index = GetFreeAreaIndex(size.width, size.height);
            if (index < 0) continue;

            var placed = Allocate(mFreeAreas[index].x, mFreeAreas[index].y, size.width, size.height);
            placed.id = size.id;
            GenerateNewFreeAreas(placed);
            mInsertedRectangles.Add(placed);
            mCurFillArea += (long)PaddedWidth(placed) * PaddedHeight(placed);
            PackedWidth = Math.Max(PackedWidth, placed.right);
            PackedHeight = Math.Max(PackedHeight, placed.bottom);
        }
        return RectangleCount;
    }

    /// <summary>Frees a packed rectangle, which the caller must not use afterwards. Any other rectangle is ignored.</summary>
    public void ReturnArea(IntegerRectangle rect)
    {
        if (!mInsertedRectangles.Remove(rect)) return;
        if (RectangleCount == 0)
        {
            FreeAll();          // the free areas alone wouldn't always join up again
            return;
        }

        rect.width = PaddedWidth(rect);
        rect.height = PaddedHeight(rect);
        mCurFillArea -= (long)rect.width * rect.height;

        var growing = mNewFreeAreas;
        growing.Add(rect);
        foreach (var area in mFreeAreas)
            if (area.Touches(rect)) growing.Add(area);
        mFreeAreas.Add(rect);
        foreach (var area in growing)
        {
            if (!mFreeAreas.Contains(area)) continue;
            ExpandRect(area);
            CombineRect(area);
        }
        growing.Clear();
    }

    void FreeAll()
    {
        foreach (var area in mFreeAreas) _spare.Push(area);
        mFreeAreas.Clear();
        mFreeAreas.Add(Allocate(0, 0, mWidth, mHeight));
        PackedWidth = 0;
        PackedHeight = 0;
        mCurFillArea = 0;
    }

    int PaddedWidth(IntegerRectangle rect) => Math.Min(rect.width + Padding, mWidth - rect.x);

    int PaddedHeight(IntegerRectangle rect) => Math.Min(rect.height + Padding, mHeight - rect.y);

    IntegerRectangle Allocate(int x, int y, int width, int height)
    {
        if (!_spare.TryPop(out var rect)) rect = new IntegerRectangle();
        rect.x = x;
        rect.y = y;
        rect.width = width;
        rect.height = height;
        rect.id = 0;
        return rect;
    }

    /// <summary>The leftmost free area that fits, or -1. One that fits exactly on its narrow side ends the search.</summary>
    int GetFreeAreaIndex(int width, int height)
    {
        int best = -1, bestX = mWidth + 1;
        for (var i = mFreeAreas.Count - 1; i >= 0; i--)
        {
            var area = mFreeAreas[i];
            var padding = area.x < PackedWidth || area.y < PackedHeight ? Padding : 0;
            if (area.x >= bestX || width + padding > area.width || height + padding > area.height) continue;

            best = i;
            bestX = area.x;
            if (width + padding == area.width && area.width <= area.height && area.right < mWidth) break;
            if (height + padding == area.height && area.height <= area.width) break;
        }
        return best;
    }

    /// <summary>Cuts a placed rectangle, with its padding, out of every free area that it reaches.</summary>
    void GenerateNewFreeAreas(IntegerRectangle placed)
    {
        var padded = Allocate(placed.x, placed.y, placed.width + Padding, placed.height + Padding);
        for (var i = mFreeAreas.Count - 1; i >= 0; i--)
        {
            var area = mFreeAreas[i];
            if (placed.x < area.right && padded.right >= area.x && placed.y < area.bottom && padded.bottom >= area.y)
                GenerateDividedAreas(padded, mFreeAreas.Pop(i));
        }
        _spare.Push(padded);

        FilterSelfSubAreas(mNewFreeAreas);
        while (mNewFreeAreas.Count > 0) mFreeAreas.Add(mNewFreeAreas.Pop());
    }

    void GenerateDividedAreas(IntegerRectangle divider, IntegerRectangle area)
    {
        AddPiece(divider.right, area.y, area.right - divider.right, area.height);
        AddPiece(area.x, area.y, divider.x - area.x, area.height);
        AddPiece(area.x, divider.bottom, area.width, area.bottom - divider.bottom);
        AddPiece(area.x, area.y, area.width, divider.y - area.y);
        _spare.Push(area);
    }

    void AddPiece(int x, int y, int width, int height)
    {
        if (width > 0 && height > 0) mNewFreeAreas.Add(Allocate(x, y, width, height));
    }

    void FilterSelfSubAreas(List<IntegerRectangle> areas)
    {
        for (var i = areas.Count - 1; i >= 0; i--)
        {
            var isInside = false;
            for (var other = 0; other < areas.Count && !isInside; other++) isInside = other != i && areas[other].Contains(areas[i]);
            if (isInside) _spare.Push(areas.Pop(i));
        }
    }

    /// <summary>Grows a free area over each other one that touches it along a whole side.</summary>
    void ExpandRect(IntegerRectangle rect)
    {
        foreach (var area in mFreeAreas)
        {
            if (area == rect) continue;
            if (area.Contains(rect)) return;
            if (area.SpansHorizontally(rect))
            {
                if (rect.y > area.y && area.bottom >= rect.y) rect.SetTop(area.y);
                else if (rect.bottom >= area.y && rect.bottom < area.bottom) rect.SetBottom(area.bottom);
            }
            else if (area.SpansVertically(rect))
            {
                if (rect.x > area.x && area.right >= rect.x) rect.SetLeft(area.x);
                else if (rect.right >= area.x && rect.right < area.right) rect.SetRight(area.right);
            }
        }
    }

    /// <summary>Drops the free areas that lie inside this one.</summary>
    void CombineRect(IntegerRectangle rect)
    {
        for (var i = mFreeAreas.Count - 1; i >= 0; i--)
        {
            if (mFreeAreas[i] == rect || !rect.Contains(mFreeAreas[i])) continue;
            _spare.Push(mFreeAreas[i]);
            mFreeAreas.RemoveAt(i);
        }
    }
}
