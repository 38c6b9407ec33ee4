using System.Numerics;
using Client.App;
using Client.City.Paths;

namespace SpatialEngine;

/// <summary>
/// A* over a grid of the caller's own cells, if the straight line is blocked. Routes may pass diagonally between two blocked cells. A
/// subclass gives the costs and the order of the neighbours. Coordinates outside the grid throw. Main thread only.
/// </summary>
abstract class SpatialSearch<TPathNode, TUserContext> where TPathNode : IPathNode<TUserContext>
{
    /// <summary>The finder's node for one cell. Its costs belong to the last search that reached it.</summary>
    public sealed class PathNode(int inX, int inY, TPathNode inUserContext) : IPathNode<TUserContext>, IIndexedObject
    {
        public static readonly IComparer<PathNode> Comparer = Comparer<PathNode>.Create(static (x, y) => x.F.CompareTo(y.F));

        public TPathNode UserContext => inUserContext;
        public int X => inX;
        public int Y => inY;

        /// <summary>The cost from the start.</summary>
        public double G { get; internal set; }

        /// <summary>The estimated cost to the end.</summary>
        public double H { get; internal set; }

        /// <summary>The key in the open queue.</summary>
        public double F { get; internal set; }

        public int Index { get; set; }

        internal GridCell Cell => new(X, Y);
        internal PathNode? CameFrom { get; set; }

        /// <summary>The number of the last search that reached the node.</summary>
        internal long Search { get; set; }

        public bool IsWalkable(TUserContext inContext) => UserContext.IsWalkable(inContext);
    }

    readonly struct Test(SpatialSearch<TPathNode, TUserContext> finder, TUserContext context) : IWalkTest
    {
        public int Width => finder.Width;
        public int Height => finder.Height;

        public bool CanWalk(int x, int y) => finder.TargetWalkable(x, y, context);
    }

    readonly PathNode[,] m_SearchSpace;
    readonly PriorityQueue<PathNode> m_OrderedOpenSet = new(PathNode.Comparer);
    readonly List<GridCell> _cells = [];
    long _search;

    /// <param name="inGrid">Indexed [x, y], with no cell left null. The finder keeps and changes it.</param>
    protected SpatialSearch(TPathNode[,] inGrid)
    {
        SearchSpace = inGrid;
        Width = inGrid.GetLength(0);
        Height = inGrid.GetLength(1);
        m_SearchSpace = new PathNode[Width, Height];
        for (var x = 0; x < Width; x++)
            for (var y = 0; y < Height; y++)
                m_SearchSpace[x, y] = new PathNode(x, y,
                    inGrid[x, y] ?? throw new ArgumentNullException(nameof(inGrid), $"The grid has no cell at ({x}, {y})"));
    }

    public TPathNode[,] SearchSpace { get; }
    public int Width { get; }
    public int Height { get; }

    /// <summary>The eight offsets, in the order in which they are scored. The order decides between equally good routes.</summary>
    protected abstract ReadOnlySpan<GridCell> Neighbours { get; }

    /// <summary>The factor on the estimate. Above 1, searches are faster and routes may not be the shortest.</summary>
    protected abstract double Weight { get; }

    /// <summary>Rounds a cost to the precision in which the finder counts.</summary>
    protected abstract double Round(double cost);

    public void ChangeNodeProperty(int x, int y, TPathNode node)
    {
        m_SearchSpace[x, y] = new PathNode(x, y, node);
        SearchSpace[x, y] = node;
    }

    public bool TargetWalkable(int x, int y, TUserContext inUserContext) => m_SearchSpace[x, y].IsWalkable(inUserContext);

    public double Heuristic(PathNode inStart, PathNode inEnd)
    {
        int dx = inStart.X - inEnd.X, dy = inStart.Y - inEnd.Y;
        return Round(Math.Sqrt(dx * dx + dy * dy));
    }

    public double NeighborDistance(PathNode inStart, PathNode inEnd) =>
        (Math.Abs(inStart.X - inEnd.X) + Math.Abs(inStart.Y - inEnd.Y)) switch
        {
            0 => 0,
            1 => 1,
            2 => Round(Math.Sqrt(2)),
            _ => throw new ArgumentException($"{inStart.Cell} and {inEnd.Cell} aren't neighbours"),
        };

    /// <summary>The cross product of two steps: positive if b turns left from a.</summary>
    public static long CrossMagnitude(GridCell a, GridCell b) => (long)a.x * b.y - (long)b.x * a.y;

    // ---- searching

    /// <summary>
    /// The route with both ends, or null if there is none. If the straight line is free, it is taken, even if it has diagonal steps and
    /// ignore_diagonal is set.
    /// </summary>
    public LinkedList<PathNode>? SearchTotal(Vector2 inStartNode, Vector2 inEndNode, TUserContext inUserContext, bool ignore_diagonal)
    {
        var from = GridCell.From(inStartNode);
        var to = GridCell.From(inEndNode);
        var route = new LinkedList<PathNode>();
        if (Const.AStarUseLineCheck && CheckLineLegal_DK(from.x, from.y, to.x, to.y, inUserContext, route)) return route;
        var end = m_SearchSpace[to.x, to.y];
        if (!Search(m_SearchSpace[from.x, from.y], end, inUserContext, ignore_diagonal)) return null;
        route.Clear();
        for (var node = end; node != null; node = node.CameFrom) route.AddFirst(node);
        return route;
    }

    bool Search(PathNode start, PathNode end, TUserContext context, bool ignoresDiagonals)
    {
        _search++;
        m_OrderedOpenSet.Clear();
        Reach(start, null, 0);
        while (m_OrderedOpenSet.Count > 0)
        {
            var current = m_OrderedOpenSet.Pop();
            if (current == end) return true;
            foreach (var step in Neighbours)
            {
                int x = current.X + step.x, y = current.Y + step.y;
                if (ignoresDiagonals && step.x != 0 && step.y != 0 || (uint)x >= (uint)Width || (uint)y >= (uint)Height) continue;
                var next = m_SearchSpace[x, y];
                if (next.IsWalkable(context)) Reach(next, current, Round(current.G + NeighborDistance(current, next)));
            }
        }
        return false;

        void Reach(PathNode node, PathNode? from, double cost)
        {
            var isNew = node.Search != _search;
            if (!isNew && (node.Index < 0 || cost >= node.G)) return;
            node.Search = _search;
            node.CameFrom = from;
            node.G = cost;
            node.H = Heuristic(node, end);
            node.F = Round(cost + Round(node.H * Weight));
            if (isNew) m_OrderedOpenSet.Push(node);
            else m_OrderedOpenSet.Update(node);
        }
    }

    // ---- straight lines

    /// <summary>Thins a route to cells that can see each other.</summary>
    public LinkedList<TPathNode> LinearizePath(LinkedList<PathNode> path, TUserContext inUserContext)
    {
        _cells.Clear();
        foreach (var node in path) _cells.Add(node.Cell);
        return LinearizePath(_cells, inUserContext);
    }

    internal LinkedList<TPathNode> LinearizePath(List<GridCell> path, TUserContext context)
    {
        var kept = new LinkedList<TPathNode>();
        for (var i = 0; i < path.Count; i = GridLines.NextKept(new Test(this, context), path, i))
            kept.AddLast(SearchSpace[path[i].x, path[i].y]);
        return kept;
    }

    /// <summary>Adds the free cells of a straight line to the list, up to the first blocked one. Returns whether all were free.</summary>
    public bool CheckLineLegal_DK(int x1, int y1, int x2, int y2, TUserContext inUserContext, LinkedList<PathNode>? list)
    {
        if (list == null) return false;
        _cells.Clear();
        var isFree = GridLines.Probe(new Test(this, inUserContext), new GridCell(x1, y1), new GridCell(x2, y2), _cells);
        foreach (var cell in _cells) list.AddLast(m_SearchSpace[cell.x, cell.y]);
        return isFree;
    }

    /// <summary>Whether every cell can be walked that the line between the two cells' centres touches.</summary>
    public bool CheckLineLegal(Vector2 inStartNode, Vector2 inEndNode, TUserContext inUserContext)
    {
        var from = GridCell.From(inStartNode);
        var to = GridCell.From(inEndNode);
        var alongX = Math.Abs(to.x - from.x) > Math.Abs(to.y - from.y);
        // The sweep runs along x. For a steep line the two axes swap roles.
        if (!alongX)
        {
            from = new GridCell(from.y, from.x);
            to = new GridCell(to.y, to.x);
        }
        var columns = Math.Abs(to.x - from.x);
        var slope = columns == 0 ? 0 : (float)(to.y - from.y) / columns;
        var edge = from.y + 0.5f - slope / 2;
        for (var k = 0; k <= columns; k++, edge += slope)
        {
            int column = from.x + k * Math.Sign(to.x - from.x), first = RowAt(edge), last = RowAt(edge + slope);
            for (var row = Math.Min(first, last); row <= Math.Max(first, last); row++)
                if (!(alongX ? TargetWalkable(column, row, inUserContext) : TargetWalkable(row, column, inUserContext))) return false;
        }
        return true;

        int RowAt(float y) => Math.Clamp((int)MathF.Floor(y), Math.Min(from.y, to.y), Math.Max(from.y, to.y));
    }
}
