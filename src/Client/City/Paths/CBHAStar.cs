using Client.App;
using Client.City.Paths;

namespace ZorvGame;

/// <summary>
/// The city's path finder. It tries the straight line first, then weighted A* that never cuts a corner. All finders share one map, and
/// giving one a size replaces that map by an empty one. Searches allocate nothing. Main thread only.
/// </summary>
sealed class CBHAStar
{
    const int StraightCost = 10, DiagonalCost = 14;

    static FlagMap s_map = new(0, 0);

    readonly List<GridCell> LinearizeList = new(16), _probed = [];
    bool Listinitialized;
    eErrorCode m_nErrorType;

    public CBHAStar() { }

    public CBHAStar(int iW, int iH) => InitLists(iW, iH);

    public int Width => s_map.Width;
    public int Height => s_map.Height;

    static FlagMap.Test Test => new(s_map);

    /// <summary>Only a finder's first call has an effect.</summary>
    public void InitLists(int iW, int iH)
    {
        if (!Listinitialized)
        {
            s_map = new FlagMap(iW, iH);
            Listinitialized = true;
        }
    }

    // ---- walk flags. A cell outside the map has both, and can't be changed.

    public void SetIsWall(int x, int y, bool isWall) => s_map.SetFlags(x, y, FlagMap.Wall, isWall);
    public void SetIsBlock(int x, int y, bool isBlock) => s_map.SetFlags(x, y, FlagMap.Block, isBlock);
    public void ChangeToWalk(int x, int y) => s_map.SetFlags(x, y, FlagMap.Wall | FlagMap.Block, false);
    public bool IsWall(int x, int y) => (s_map.FlagsAt(x, y) & FlagMap.Wall) != 0;
    public bool IsBlock(int x, int y) => (s_map.FlagsAt(x, y) & FlagMap.Block) != 0;
    public bool CanWalk(int x, int y) => s_map.FlagsAt(x, y) == 0;

    // ---- searching

    public eErrorCode GetErrorType() => m_nErrorType;

    /// <summary>
    /// Fills the empty list `paths`. A free straight line gives all of its cells, with diagonal steps whatever was
    /// asked. A route of A* lacks the start and ends with the target twice. A blocked target gives true and the last
    /// free cell of the straight line, if there is one.
    /// </summary>
    /// <param name="maxRoute">How many cells A* may close.</param>
    public bool FindPath(GridCell startPt, GridCell endPos, List<GridCell> paths, int maxRoute, bool ignore_diagonal)
    {
        if (LineTest2(startPt.x, startPt.y, endPos.x, endPos.y, paths, out var lastPos)) return true;
        if (!CanWalk(endPos.x, endPos.y))
        {
            m_nErrorType = eErrorCode.eErrParam;
            if (lastPos != default) paths.Add(lastPos);
            return lastPos != default;
        }
        if (Search(s_map, startPt, endPos, maxRoute, ignore_diagonal) is { } error)
        {
            m_nErrorType = error;
            return false;
        }
        paths.Add(endPos);
        var nodes = s_map.Nodes;
        var start = startPt.x + startPt.y * Width;
        for (var index = endPos.x + endPos.y * Width; index != start; index = nodes[index].Parent)
            paths.Add(new GridCell(index % Width, index / Width));
        paths.Reverse();
        return true;
    }

    /// <summary>Leaves the route in the nodes' parents. Returns null when it has found one.</summary>
    static eErrorCode? Search(FlagMap map, GridCell start, GridCell target, int maxRoute, bool ignoresDiagonals)
    {
        if (!map.Contains(start.x, start.y)) return eErrorCode.eErrCannotFind;
        var nodes = map.Nodes;
        var open = map.Open;
        var width = map.Width;
        var search = map.BeginSearch();
        var weight = Const.AStarPathWeightValue * StraightCost;
        var current = start.x + start.y * width;
        nodes[current] = new FlagMap.Node { Search = search };
        open.Push(new(0, current));
        for (var closed = 1; open.Count > 0; closed++)
        {
            if (closed > maxRoute) return eErrorCode.eErrMaxTry;
            current = open.Pop().Index;
            var (y, x) = Math.DivRem(current, width);
            if (x == target.x && y == target.y) return null;
            var cost = nodes[current].Cost + StraightCost;
            bool east = Reach(x + 1, y, cost), north = Reach(x, y + 1, cost), west = Reach(x - 1, y, cost), south = Reach(x, y - 1, cost);
            if (ignoresDiagonals) continue;
            cost += DiagonalCost - StraightCost;
            if (east && north) Reach(x + 1, y + 1, cost);
            if (west && north) Reach(x - 1, y + 1, cost);
            if (west && south) Reach(x - 1, y - 1, cost);
            if (east && south) Reach(x + 1, y - 1, cost);
        }
        return eErrorCode.eErrCannotFind;

        // Opens a neighbour of the current cell, or gives it a cheaper route. Returns whether it can be walked.
        bool Reach(int x, int y, int cost)
        {
            if (map.FlagsAt(x, y) != 0) return false;
            var index = x + y * width;
            ref var node = ref nodes[index];
            var isNew = node.Search != search;
            if (!isNew && (node.Place < 0 || cost >= node.Cost)) return true;
            node.Search = search;
            node.Cost = cost;
            node.Parent = current;
            var entry = new FlagMap.OpenCell(cost + weight * (Math.Abs(target.x - x) + Math.Abs(target.y - y)), index);
            if (isNew) open.Push(entry);
            else open.Replace(node.Place, entry);
            return true;
        }
    }

    // ---- straight lines

    /// <summary>
    /// Thins a path to points that can see each other. The result is this finder's own list, which the next call refills.
    /// </summary>
    public List<GridCell> LinearizePath(List<GridCell> path)
    {
        LinearizeList.Clear();
        for (var i = 0; i < path.Count; i = GridLines.NextKept(Test, path, i)) LinearizeList.Add(path[i]);
        return LinearizeList;
    }

    public bool ValidateLine(GridCell startNode, GridCell endNode) => !GridLines.Linecast(Test, startNode, endNode);

    /// <summary>Adds the cells of a straight line to the list, or empties the list if one is blocked.</summary>
    /// <param name="lastPos">The last free cell; (0, 0) if the first is blocked.</param>
    public bool LineTest2(int x1, int y1, int x2, int y2, List<GridCell> mpaths, out GridCell lastPos)
    {
        var before = mpaths.Count;
        var isFree = GridLines.Probe(Test, new GridCell(x1, y1), new GridCell(x2, y2), mpaths);
        lastPos = mpaths.Count > before ? mpaths[^1] : default;
        if (!isFree) mpaths.Clear();
        return isFree;
    }

    public bool LineTest2(int x1, int y1, int x2, int y2, out GridCell lastPos)
    {
        _probed.Clear();
        return LineTest2(x1, y1, x2, y2, _probed, out lastPos);
    }

    /// <summary>
    /// A straight probe that truncates the slope where LineTest2 rounds it. The cells before a blocked one stay in the list.
    /// </summary>
    public bool LineTest3(int startX, int startY, int endX, int endY, List<GridCell> paths)
    {
        int dx = endX - startX, dy = endY - startY, steps = Math.Max(Math.Abs(dx), Math.Abs(dy));
        for (var k = 0; k <= steps; k++)
        {
            var cell = k == 0 ? new GridCell(startX, startY) : new GridCell(startX + k * dx / steps, startY + k * dy / steps);
            if (!CanWalk(cell.x, cell.y)) return false;
            paths.Add(cell);
        }
        return true;
    }
}
