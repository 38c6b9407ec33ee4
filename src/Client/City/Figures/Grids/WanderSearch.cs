using Client.City.Paths;
using Client.Common;
using Client.Diagnostics;

namespace Client.City.Figures.Grids;

/// <summary>
/// Finds a stroll: a breadth-first search that stops after a random number of cells, and returns the way to the last one. It skips cells
/// without a record, and allocates nothing.
/// </summary>
sealed class WanderSearch(WalkGrid grid)
{
    /// <summary>The budget of a search is at least this many cells, and up to BudgetSpread more.</summary>
    const int UsualBudget = 200;

    const int BudgetSpread = 99, MostEscapes = 64, StraightWays = 4;

    struct GirdSearchData
    {
        public GridCell parent;

        /// <summary>The number of the last search that reached the cell.</summary>
        public long layer;
    }

    /// <summary>The four straight ways come first.</summary>
    static readonly GridCell[] neighborDir8 = [new(1, 0), new(-1, 0), new(0, -1), new(0, 1), new(1, 1), new(-1, 1),
        new(1, -1), new(-1, -1)];

    readonly GirdSearchData[,] fieldDirList = new GirdSearchData[grid.Size, grid.Size];
    readonly Queue<GridCell> _open = new(2 * (UsualBudget + BudgetSpread));
    readonly List<GridCell> FindPathFastList = new(UsualBudget + BudgetSpread);
    long curFieldValue;

    /// <summary>The cells that the running search may enter. Max is excluded.</summary>
    (GridCell Min, GridCell Max) _area;

    /// <summary>
    /// The way, beginning with the start, in a list that the next search refills. Null, with an error line, for a start outside the square.
    /// </summary>
    /// <param name="roams">Takes diagonal steps too, and leads a figure that is shut in out through the walls.</param>
    public List<GridCell>? FindPath_Fast(GridCell start, bool roams) =>
        Find(start, new RectInt(0, 0, grid.Size, grid.Size), UsualBudget, takesDiagonals: roams, escapesWalls: roams);

    /// <summary>Like FindPath_Fast, but it keeps to an area, whose width and height may be negative.</summary>
    public List<GridCell>? Find(GridCell start, RectInt area, int maxFindCount, bool takesDiagonals, bool escapesWalls)
    {
        if (!grid.Contains(start))
        {
            Debuger.LogError($"NPCLoafException: Out Of Bound. {start.x} {start.y}");
            return null;
        }
        var x = area.X;
        var y = area.Y;
        var right = area.X + area.Width;
        var top = area.Y + area.Height;
        _area = (new GridCell(Math.Min(x, right), Math.Min(y, top)), new GridCell(Math.Max(x, right), Math.Max(y, top)));
        fieldDirList[start.x, start.y].layer = ++curFieldValue;
        _open.Clear();
        _open.Enqueue(start);
        var last = start;
        var escapes = escapesWalls ? MostEscapes : 0;
        for (var budget = CityRandom.Between(maxFindCount, maxFindCount + BudgetSpread); budget > 0 && _open.Count > 0; budget--)
        {
            last = _open.Dequeue();
            if (Spread(last, takesDiagonals ? neighborDir8.Length : StraightWays, throughWalls: false)) escapes = 0;
            else if (escapes-- > 0) Spread(last, StraightWays, throughWalls: true);
        }
        FindPathFastList.Clear();
        for (var cell = last; cell != start; cell = fieldDirList[cell.x, cell.y].parent) FindPathFastList.Add(cell);
        FindPathFastList.Add(start);
        FindPathFastList.Reverse();
        return FindPathFastList;
    }

    /// <summary>Queues the neighbours that are new to this search. Returns whether there were any.</summary>
    bool Spread(GridCell from, int ways, bool throughWalls)
    {
        var before = _open.Count;
        foreach (var way in neighborDir8.AsSpan(0, ways))
        {
            var next = new GridCell(from.x + way.x, from.y + way.y);
            if (next.x < _area.Min.x || next.x >= _area.Max.x || next.y < _area.Min.y || next.y >= _area.Max.y) continue;
            if (!grid.IsNamed(next) || fieldDirList[next.x, next.y].layer == curFieldValue || !throughWalls && !grid.CanWalk(next))
                continue;
            fieldDirList[next.x, next.y] = new GirdSearchData { parent = from, layer = curFieldValue };
            _open.Enqueue(next);
        }
        return _open.Count > before;
    }
}
