using System.Numerics;
using Client.City.Figures.Records;
using Client.City.Paths;
using Client.Common;
using Engine.Frames;
using SpatialEngine;
using PathNode = SpatialEngine.SpatialSearch<Client.City.Paths.PathBlockNode, object?>.PathNode;

namespace Client.City.Figures.Grids;

/// <summary>
/// The walk grid of the legacy managers: a PathBlockNode for every cell of the square. Routes are cached
/// until the frame ends or a cell changes.
/// </summary>
sealed class NodeGrid : WalkGrid
{
    readonly record struct PathFindKey(GridCell startPos, GridCell endPos, bool ignore_diagonal);

    readonly SpatialAStar_old<PathBlockNode, object?> m_path_finders;
    readonly Dictionary<PathFindKey, LinkedList<PathNode>?> recordPathDic = [];
    long curRecordFrameCount;

    public NodeGrid(BasicNpcGridInfo description) : base(description)
    {
        var nodes = new PathBlockNode[Size, Size];
        for (var x = 0; x < Size; x++)
            for (var y = 0; y < Size; y++)
                nodes[x, y] = IsNamed(new GridCell(x, y))
                    ? new PathBlockNode(x, y, isWall: false, PointOf(new GridCell(x, y)).Pos)
                    : throw new InvalidDataException($"No record names the cell ({x}, {y}), and the legacy managers need all");
        m_path_finders = new SpatialAStar_old<PathBlockNode, object?>(nodes);
    }

    PathBlockNode this[GridCell cell] => m_path_finders.SearchSpace[cell.x, cell.y];

    public override bool IsWall(GridCell cell) => this[cell].IsWall;
    public override bool IsBlocked(GridCell cell) => this[cell].IsNeedBlock;
    public override void SetWall(GridCell cell, bool isWall) => Change(ref this[cell].IsWall, isWall);
    public override void SetBlocked(GridCell cell, bool isBlocked) => Change(ref this[cell].IsNeedBlock, isBlocked);
    public override bool CanWalk(GridCell cell) => Contains(cell) && this[cell].IsWalkable();

    /// <summary>A new chain with both ends, which the caller may change; null if there is no route.</summary>
    public LinkedList<PathNode>? GenerateWalkPath(GridCell from, GridCell to, bool ignoresDiagonals) =>
        Search(from, to, ignoresDiagonals) is { } route ? new(route) : null;

    public override void FindRoute(GridCell from, GridCell to, bool ignoresDiagonals, List<GridCell> route) =>
        route.AddRange((Search(from, to, ignoresDiagonals) ?? []).Select(node => node.Cell));

    public override void Thin(List<GridCell> route)
    {
        var kept = m_path_finders.LinearizePath(route, null);
        route.Clear();
        route.AddRange(kept.Select(node => new GridCell(node.x, node.y)));
    }

    /// <summary>A wander walk with diagonal steps that keeps to an area.</summary>
    public LinkedList<PathBlockNode>? StrollWithin(GridCell start, RectInt area, int maxFindCount, bool escapesWalls) =>
        ChainOf(Wander.Find(start, area, maxFindCount, takesDiagonals: true, escapesWalls));

    /// <summary>The nodes of these cells, each marked with its predecessor and its number.</summary>
    public LinkedList<PathBlockNode>? ChainOf(List<GridCell>? cells)
    {
        if (cells == null) return null;
        var chain = new LinkedList<PathBlockNode>();
        foreach (var cell in cells)
        {
            this[cell].parent = chain.Last?.Value;
            this[cell].layer = chain.Count;
            chain.AddLast(this[cell]);
        }
        return chain;
    }

    LinkedList<PathNode>? Search(GridCell from, GridCell to, bool ignoresDiagonals)
    {
        if (!Contains(from) || !Contains(to)) return null;
        if (curRecordFrameCount != Clock.Frame) recordPathDic.Clear();
        curRecordFrameCount = Clock.Frame;
        var key = new PathFindKey(from, to, ignoresDiagonals);
        if (recordPathDic.TryGetValue(key, out var route)) return route;
        route = m_path_finders.SearchTotal(new Vector2(from.x, from.y), new Vector2(to.x, to.y), null, ignoresDiagonals);
        recordPathDic[key] = route;
        return route;
    }

    void Change(ref bool flag, bool value)
    {
        if (flag != value) recordPathDic.Clear();
        flag = value;
    }
}
